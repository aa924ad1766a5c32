/*
 * Defines what a ranking can list and for which period, and turns the period into a key for
 * requests.
 */
namespace Tarrowind.Clans.Screens.Tops;

public enum TopTargetType
{
    Clans = 0,
    Players = 1,
}

public enum DateType
{
    AllTime = 0,
    Weekly = 1,
    Daily = 2,
}

/// <summary>
/// A value outside the enum gives an empty string instead of an exception.
/// </summary>
public static class DateTypeExtensions
{
    /// <summary>The servers' name for the period.</summary>
    public static string GetTimeKey(this DateType dateType) => dateType switch
    {
        DateType.AllTime => TopPeriods.AllTime,
        DateType.Weekly => TopPeriods.Weekly,
        DateType.Daily => TopPeriods.Daily,
        _ => "",
    };
}
