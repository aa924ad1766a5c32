using System.Globalization;

namespace Tarrowind.Utils;

/// <summary>Large amounts as players read them: 1.5k, 12.3M.</summary>
public static class AmountUtils
{
    /// <summary>A suffix for every power of a thousand, the first for none.</summary>
    public const string BaseMultipliers = "|k|M|G|T|P|E|Z|Y|kY|MY|GY|TY|PY|EY|ZY|YY|kYY|MYY|GYY|TYY|PYY|EYY|ZYY|YYY";

    public const string DefaultFormat = "{0:0.##}{1}";

    private static readonly string[] defaultMultipliers = BaseMultipliers.Split('|');

    // Those of the running game: tests play several at a time, each on its own thread.
    [ThreadStatic]
    private static string[]? multipliers;

    /// <summary>Takes the suffixes of the player's language, divided by strokes. An empty text changes nothing.</summary>
    public static void SetupMultipliersFromString(string? multipliersStr)
    {
        if (!string.IsNullOrEmpty(multipliersStr))
            multipliers = multipliersStr.Split('|');
    }

    public static IReadOnlyList<string> GetMultipliers(bool useDefaultMultipliers) =>
        useDefaultMultipliers ? defaultMultipliers : multipliers ?? defaultMultipliers;

    /// <param name="amount">Below a thousand, and below zero, it is shown in full.</param>
    /// <param name="truncate">Cuts off the fraction of the amount itself. What is left of it is rounded all the same.</param>
    /// <param name="format">{0} is the number, {1} the suffix.</param>
    /// <param name="useDefaultMultipliers">Uses the built-in suffixes, not those of the player's language.</param>
    public static string ToPrettyString(
        double amount, bool truncate = false, string format = DefaultFormat, bool useDefaultMultipliers = false)
    {
        // Adding 0 turns the -0 that a small loss is rounded to into 0.
        if (amount < 1000)
            return (Math.Round(amount, MidpointRounding.AwayFromZero) + 0.0).ToString("0", CultureInfo.CurrentCulture);

        var suffixes = GetMultipliers(useDefaultMultipliers);
        var scaled = truncate ? Math.Truncate(amount) : amount;
        var thousands = 0;
        // Not divided by 1000: some round amounts would come out a hair too small for their suffix.
        for (; scaled >= 1000 && thousands < suffixes.Count - 1; thousands++)
            scaled *= 0.001;
        return string.Format(CultureInfo.InvariantCulture, format, scaled, suffixes[thousands]);
    }
}
