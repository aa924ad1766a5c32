using System.Globalization;
using System.Text.RegularExpressions;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Engine.Text;

/// <summary>
/// Marks in texts: &lt;color=#RRGGBBAA&gt;letters in another colour&lt;/color&gt;, and &lt;quad width=1 height=1&gt; for an
/// empty place of these proportions, as high as the letters. Labels read them only when asked to, as players write texts too.
/// </summary>
public static partial class Markup
{
    /// <summary>How high pictures in a line are, as a part of the letters' size.</summary>
    private const float PictureHeight = 1.25f;

    /// <summary>Stands for a bracket that opens no mark. Unicode keeps it free.</summary>
    private const char Bracket = '\uFDEF';

    /// <summary>Makes a text harmless: also a label that reads marks shows all of it as it is written.</summary>
    public static string Literal(string text) => text.Replace('<', Bracket);

    /// <summary>The same for the words that are filled into a phrase.</summary>
    internal static Phrase Literal(in Phrase phrase) =>
        phrase with { Values = Array.ConvertAll(phrase.Values, value => value is string words ? Literal(words) : value) };

    /// <summary>Cuts words into pieces that look different: pictures among their values, and marks if these are wanted.</summary>
    internal static void Read(string words, Phrase phrase, TextStyle style, bool marks, Art art, List<Piece> pieces)
    {
        if (!marks && !words.AsSpan().ContainsAnyInRange(Phrase.PictureMark(0), Phrase.PictureMark(9)))
        {
            pieces.Add(Piece.Letters(words, style));
            return;
        }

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
                if (phrase.Values[mark.Value[0] - Phrase.PictureMark(0)] is SpriteId id && art.Find(id) is { } picture)
                    pieces.Add(Piece.Gap(style, style.Size * PictureHeight / picture.Size.Y * picture.Size, picture));
            }
            else if (mark.Groups["color"].Success)
                colors.Push(ReadColor(mark.Groups["color"].Value));
            else if (mark.Groups["width"].Success)
                pieces.Add(Piece.Gap(style, new(style.Size * Number(mark.Groups["width"]) / Number(mark.Groups["height"]), style.Size)));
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
        <color=\#(?<color>[0-9a-f]{8}|[0-9a-f]{6})>|</color>|<quad\ width=(?<width>\d*\.?\d+)\ height=(?<height>\d*\.?\d+)>|(?<picture>[\uFDD0-\uFDD9])
        """, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Marks();

    private static Color ReadColor(string digits)
    {
        var value = uint.Parse(digits.PadRight(8, 'F'), NumberStyles.HexNumber);
        return Color.Hex(value >> 8, (value & 255) / 255f);
    }

    private static float Number(Group digits) => MathF.Max(float.Parse(digits.ValueSpan, CultureInfo.InvariantCulture), 0.01f);
}
