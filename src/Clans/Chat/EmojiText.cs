using System.Globalization;
using System.Text;

namespace Tarrowind.Clans.Chat;

/// <summary>Shows a player's text as written, without markup, and with our own pictures for the emoji that have one.</summary>
public sealed class EmojiText : Label
{
    private readonly EmojiTextStringProcessor processor;
    private string? written;

    public EmojiText(EmojiSpritesConfig emoji, TextStyle style)
    {
        processor = new(emoji, static () => SystemEmoji.AreThere);
        Style = style;
    }

    public void SetText(string? text)
    {
        if (text == written)
            return;

        written = text;

        // A phrase has at most ten placeholders, so this nests: each step appends a piece to the phrase of all before it.
        Text = processor.Process(text ?? "").Aggregate(default(Phrase), static (before, piece) => piece.Picture.IsNone
            ? before.IsEmpty ? piece.Letters : Phrase.Words("{0}{1}", before, piece.Letters)
            : Phrase.Words("{0}{1}{2}", before, piece.Letters, piece.Picture));
    }
}

/// <summary>Splits a player's text at the emoji that have a picture. Others stay in the text, for the system's font.</summary>
/// <param name="emoji">Our pictures, by code point.</param>
/// <param name="hasSystemEmoji">Whether the system can draw the other emoji. Called only when needed.</param>
public sealed class EmojiTextStringProcessor(EmojiSpritesConfig emoji, Func<bool> hasSystemEmoji)
{
    private const string VariationSelector = "-fe0f";

    /// <summary>
    /// Limits per letter. More accents would reach into the message above, but scripts such as Burmese need up to five marks.
    /// </summary>
    private const int MaxAccents = 3, MaxMarks = 5;

    /// <returns>Runs of letters, each with the picture that follows it. The last may have none.</returns>
    public List<(string Letters, SpriteId Picture)> Process(string text)
    {
        List<(string, SpriteId)> pieces = [];
        var letters = new StringBuilder();
        for (var rest = text.AsSpan(); !rest.IsEmpty;)
        {
            var element = rest[..StringInfo.GetNextTextElementLength(rest)];
            rest = rest[element.Length..];
            if (PictureOf(element) is { IsNone: false } picture)
            {
                pieces.Add((letters.ToString(), picture));
                letters.Clear();
            }
            else
                AppendSanitized(letters, element);
        }

        if (letters.Length > 0)
            pieces.Add((letters.ToString(), default));
        return pieces;
    }

    private static void AppendSanitized(StringBuilder letters, ReadOnlySpan<char> element)
    {
        Span<char> units = stackalloc char[2];
        var marks = 0;
        foreach (var rune in element.EnumerateRunes())
        {
            var category = Rune.GetUnicodeCategory(rune);
            if (category is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
                letters.Append(' ');
            else if (category is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark)
                || ++marks <= (rune.Value <= '\u036F' ? MaxAccents : MaxMarks))
                letters.Append(units[..rune.EncodeToUtf16(units)]);
        }
    }

    private SpriteId PictureOf(ReadOnlySpan<char> element)
    {
        if (element is [< '\u00A9'])
            return default;

        List<string> codes = [];
        foreach (var rune in element.EnumerateRunes())
            codes.Add(rune.Value.ToString("x", CultureInfo.InvariantCulture));

        // A thumb with a skin tone, say. If the system can't draw it, our picture without the tone is better than boxes.
        var picture = PictureOf(codes);
        while (picture.IsNone && codes.Count > 1 && !hasSystemEmoji())
        {
            codes.RemoveAt(codes.Count - 1);
            picture = PictureOf(codes);
        }

        return picture;
    }

    /// <summary>Ignores the variation selector, as not all keyboards add it.</summary>
    private SpriteId PictureOf(List<string> codes)
    {
        var name = string.Join('-', codes);
        string[] names = [name, name.Replace(VariationSelector, ""), name + VariationSelector];
        return names.Select(emoji.GetSpriteByName).FirstOrDefault(static picture => !picture.IsNone);
    }
}
