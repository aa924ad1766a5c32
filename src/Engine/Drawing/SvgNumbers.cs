using System.Globalization;

namespace Tarrowind.Engine.Drawing;

/// <summary>Reads attributes that hold several numbers, such as <c>viewBox="0 0 36 36"</c>.</summary>
internal static class SvgNumbers
{
    /// <param name="text">Null if there is no such attribute; the result is then null too.</param>
    /// <param name="attribute">The attribute's name, for the exception's message.</param>
    /// <exception cref="FormatException">The text isn't <paramref name="count"/> numbers.</exception>
    public static float[]? Parse(string? text, int count, string attribute)
    {
        if (text == null)
            return null;

        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[count];
        for (var i = 0; i < count; i++)
            if (words.Length != count || !float.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i]))
                throw new FormatException($"{attribute} should be {count} numbers, not \"{text}\"");
        return numbers;
    }
}
