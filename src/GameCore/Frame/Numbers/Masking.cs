using System.Globalization;

namespace Tarrowind;

/// <summary>
/// What the protected numbers share. In memory, a value only exists as a pattern masked with a random key of its own. As text it
/// is "hash|masked|key"; saves contain such texts, so nothing here may ever change.
/// </summary>
internal static class Masking
{
    /// <summary>Never 0: a key of 0 marks an unassigned value.</summary>
    public static int NewKey() => Random.Shared.Next(1_000_000, 1_000_000_000);

    public static int Hash(long pattern) => (int)pattern ^ (int)(pattern >> 32);

    public static string Write(int hash, long masked, long key) =>
        string.Create(CultureInfo.InvariantCulture, $"{hash}|{masked}|{key}");

    /// <summary>
    /// The pattern in the text. Null unless the text has exactly three pieces, a key other than 0 and the right hash.
    /// </summary>
    /// <exception cref="FormatException">One of three pieces isn't a number, or is too big.</exception>
    public static long? Read(string? text, bool isWide)
    {
        var pieces = text?.Split('|') ?? [];
        return pieces.Length == 3 ? Read(pieces, isWide) : null;
    }

    /// <summary>Reads the first three pieces. Returns false if there are fewer or they aren't numbers.</summary>
    public static bool TryRead(string? text, bool isWide, out long? pattern)
    {
        pattern = null;
        var pieces = text?.Split('|') ?? [];
        if (pieces.Length < 3)
            return false;
        try
        {
            pattern = Read(pieces, isWide);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    private static long? Read(string[] pieces, bool isWide)
    {
        var hash = Number(pieces[0], isWide: false);
        var masked = Number(pieces[1], isWide);
        var key = Number(pieces[2], isWide);
        var pattern = ~masked ^ key;
        return key != 0 && hash == (isWide ? Hash(pattern) : pattern) ? pattern : null;
    }

    private static long Number(string piece, bool isWide) =>
        long.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
        && (isWide || number == (int)number)
            ? number
            : throw new FormatException($"\"{piece}\" is not a number of a protected value.");
}
