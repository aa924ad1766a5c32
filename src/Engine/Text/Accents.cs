namespace Tarrowind.Engine.Text;

/// <summary>
/// Hides combining accents that the font lacks. They would become boxes, as they are drawn in the font of their letter.
/// </summary>
internal static class Accents
{
    private const char First = '\u0300', Last = '\u036F';

    /// <summary>Replaces a hidden accent, so that the text keeps its length: the caret of a field relies on that.</summary>
    private const char Invisible = '\u034F';

    /// <summary>On letters of the shipped font, hides accents that the font has neither alone nor joined to the letter.</summary>
    public static string HideMissing(string text, TextStyle style)
    {
        if (!text.AsSpan().ContainsAnyInRange(First, Last))
            return text;

        var font = Fonts.Get(style);
        var shown = text.ToCharArray();
        char? letter = null;
        foreach (ref var character in shown.AsSpan())
        {
            if (character is < First or > Last)
                letter = !char.IsSurrogate(character) && Has(character) ? character : null;
            else if (letter != null && $"{letter}{character}".Normalize() is [var accented] && Has(accented))
                letter = accented;
            else if (letter != null && !Has(character))
                character = Invisible;
        }

        return new string(shown);

        bool Has(char character) => font.GetGlyph(character) != 0;
    }
}
