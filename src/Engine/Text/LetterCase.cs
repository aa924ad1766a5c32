using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>How a text is written whatever the table says.</summary>
public enum LetterCase
{
    AsWritten,
    Upper,
    Lower,
    FirstUpper,
    Title,

    /// <summary>Capitals for the table's texts only: names that players wrote, and amounts, keep their letters.</summary>
    Capitals,
}

public static class LetterCases
{
    /// <summary>Languages differ: a Turkish i does not become an I.</summary>
    public static string Apply(this LetterCase letters, string text, CultureInfo language) => letters switch
    {
        LetterCase.Upper => text.ToUpper(language),
        LetterCase.Lower => text.ToLower(language),
        LetterCase.FirstUpper when text.Length > 0 => text[..1].ToUpper(language) + text[1..],
        // Words in capitals are taken for abbreviations and left alone, unless everything is lower case first.
        LetterCase.Title => language.TextInfo.ToTitleCase(text.ToLower(language)),
        _ => text,
    };
}
