using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>Changes the case of a text when it is shown.</summary>
public enum LetterCase
{
    AsWritten,
    Upper,
    Lower,
    FirstUpper,
    Title,

    /// <summary>Upper case for translated texts only: players' names and amounts stay as written.</summary>
    Capitals,
}

public static class LetterCases
{
    /// <summary>Follows the rules of the language: a Turkish i does not become an I.</summary>
    public static string Apply(this LetterCase letters, string text, CultureInfo language) => letters switch
    {
        LetterCase.Upper => text.ToUpper(language),
        LetterCase.Lower => text.ToLower(language),
        LetterCase.FirstUpper when text.Length > 0 => text[..1].ToUpper(language) + text[1..],
        // In lower case first, as ToTitleCase would take words in capitals for abbreviations and leave them alone.
        LetterCase.Title => language.TextInfo.ToTitleCase(text.ToLower(language)),
        _ => text,
    };
}
