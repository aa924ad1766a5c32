using System.Globalization;

namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>The framework's own events. Reports rely on these names.</summary>
public static class AnalyticsExtension
{
    /// <summary>Passed instead of a number of stars if the player put off rating.</summary>
    public const int Postponed = -1;

    public static void ReportDetectedEmulatorProperties(this IAnalyticsAdapter adapter, IEnumerable<string> properties) =>
        adapter.PostEvent("emulator_detected", properties.Distinct().ToDictionary(name => name, object? (_) => true), default);

    public static void OnRate(this IAnalyticsAdapter adapter, int starsCount) => adapter.PostEvent(
        "рейтилка",
        new Dictionary<string, object?>
        {
            ["оценка"] = starsCount == Postponed ? "позже" : starsCount.ToString(CultureInfo.InvariantCulture),
        },
        new AdditionalProps(day: true, currentSession: true, country: false));
}
