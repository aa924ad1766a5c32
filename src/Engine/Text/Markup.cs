using System.Globalization;
using System.Text.RegularExpressions;

namespace Tarrowind.Engine.Text;

/// <summary>
/// Tags in texts: &lt;color=#RRGGBBAA&gt;letters in another colour&lt;/color&gt;, and &lt;quad width=1 height=1&gt; for a gap
/// of these proportions, as high as the font size. Labels read them only when asked to, as players write texts too.
/// </summary>
public static partial class Markup
{
    /// <summary>Stands for a picture in a text.</summary>
    internal const char Picture = '\uFFFC';

    /// <summary>Stands for a bracket that opens no tag. Unicode will never use it for a character.</summary>
    private const char Bracket = '\uFDEF';

    /// <summary>Height of pictures in a line, as a fraction of the font size.</summary>
    private const float PictureHeight = 1.25f;

    /// <summary>Escapes a text, so that a label that reads tags shows it as it is written.</summary>
    public static string Literal(string text) => text.Replace('<', Bracket);

    /// <summary>Escapes the literal texts among a phrase's values, but not the translated ones.</summary>
    internal static Phrase LiteralValues(in Phrase phrase) => phrase with
    {
        Values = Array.ConvertAll(phrase.Values, value => value switch
        {
            string words => Literal(words),
            Phrase { IsKey: true } inner => LiteralValues(inner),
            Phrase inner => Phrase.Words(Literal(inner.Text), LiteralValues(inner).Values),
            _ => value,
        }),
    };

    /// <summary>Splits a text into pieces at its pictures and, if <paramref name="marks"/> is true, at its tags.</summary>
    internal static void Read(string words, List<SpriteId> pictures, TextStyle style, bool marks, Art art, List<Piece> pieces)
    {
        if (!marks && pictures.Count == 0)
        {
            pieces.Add(Piece.Letters(words, style));
            return;
        }

        var nextPicture = 0;
        var colors = new Stack<Color?>([null]);
        var start = 0;
        foreach (Match mark in Marks().Matches(words))
        {
            if (!marks && !mark.Groups["picture"].Success)
                continue;

            AddLetters(mark.Index);
            start = mark.Index + mark.Length;
            if (mark.Groups["picture"].Success)
            {
                if (nextPicture < pictures.Count && art.Find(pictures[nextPicture++]) is { } picture)
                    pieces.Add(Piece.Gap(style, style.Size * PictureHeight / picture.Size.Y * picture.Size, picture));
            }
            else if (mark.Groups["color"].Success)
                colors.Push(ReadColor(mark.Groups["color"].Value));
            else if (mark.Groups["width"].Success)
            {
                var shape = Number(mark.Groups["width"]) / Number(mark.Groups["height"]);
                pieces.Add(Piece.Gap(style, new Vector2(shape, 1) * style.Size));
            }
            else if (colors.Count > 1)
                colors.Pop();
        }

        AddLetters(words.Length);

        void AddLetters(int end)
        {
            if (end > start)
                pieces.Add(Piece.Letters(words[start..end].Replace(Bracket, '<'), style, colors.Peek()));
        }
    }

    [GeneratedRegex("""
        <color=\#(?<color>[0-9a-f]{8}|[0-9a-f]{6})>|</color>
        |<quad\ width=(?<width>\d*\.?\d+)\ height=(?<height>\d*\.?\d+)>
        |(?<picture>\uFFFC)
        """, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Marks();

    private static Color ReadColor(string digits)
    {
        var value = uint.Parse(digits.PadRight(8, 'F'), NumberStyles.HexNumber);
        return Color.Hex(value >> 8, (value & 255) / 255f);
    }

    private static float Number(Group digits) => MathF.Max(float.Parse(digits.ValueSpan, CultureInfo.InvariantCulture), 0.01f);
}
