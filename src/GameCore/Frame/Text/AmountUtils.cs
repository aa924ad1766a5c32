using System.Globalization;

namespace Tarrowind.Utils;

/// <summary>Large amounts as players read them: 1.5k, 12.3M.</summary>
public static class AmountUtils
{
    /// <summary>The suffixes for powers of a thousand, separated by |. The first, for amounts below 1000, is empty.</summary>
    public const string BaseMultipliers = "|k|M|G|T|P|E|Z|Y|kY|MY|GY|TY|PY|EY|ZY|YY|kYY|MYY|GYY|TYY|PYY|EYY|ZYY|YYY";

    public const string DefaultFormat = "{0:0.##}{1}";

    private static readonly string[] defaultMultipliers = BaseMultipliers.Split('|');

    // One per thread, as tests run several games at a time.
    [ThreadStatic]
    private static string[]? multipliers;

    /// <summary>Sets the suffixes of the player's language, separated by |. An empty text changes nothing.</summary>
    public static void SetupMultipliersFromString(string? multipliersStr)
    {
        if (!string.IsNullOrEmpty(multipliersStr))
            multipliers = multipliersStr.Split('|');
    }

    public static IReadOnlyList<string> GetMultipliers(bool useDefaultMultipliers) =>
        useDefaultMultipliers ? defaultMultipliers : multipliers ?? defaultMultipliers;

    /// <param name="amount">Below a thousand, or if negative, it is rounded to a whole number and gets no suffix.</param>
    /// <param name="truncate">Drops the amount's fraction before it is shortened. The result is still rounded.</param>
    /// <param name="format">{0} is the number, {1} the suffix.</param>
    /// <param name="useDefaultMultipliers">Uses the built-in suffixes, not those of the player's language.</param>
    public static string ToPrettyString(
        double amount, bool truncate = false, string format = DefaultFormat, bool useDefaultMultipliers = false)
    {
        // A small negative amount is rounded to -0. Adding 0 turns that into 0.
        if (amount < 1000)
            return (Math.Round(amount, MidpointRounding.AwayFromZero) + 0.0).ToString("0", CultureInfo.CurrentCulture);

        var suffixes = GetMultipliers(useDefaultMultipliers);
        var scaled = truncate ? Math.Truncate(amount) : amount;
        var thousands = 0;
        // Not divided by 1000, as some round amounts would then come out a hair too small for their suffix.
        for (; scaled >= 1000 && thousands < suffixes.Count - 1; thousands++)
            scaled *= 0.001;
        return string.Format(CultureInfo.InvariantCulture, format, scaled, suffixes[thousands]);
    }
}
