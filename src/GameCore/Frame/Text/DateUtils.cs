namespace Tarrowind.Utils;

/// <summary>Converts Unix times and durations, both in seconds, and formats them for display.</summary>
public static class DateUtils
{
    public const int SecondsInDay = 86400, DaysInWeek = 7, DaysInMonth = 30, DaysInYear = 365;

    /// <summary>A thousand years. Servers and files may contain any number, so longer times are limited to this.</summary>
    private const long LongestSeconds = 1000L * DaysInYear * SecondsInDay;

    public static long UnixTimestamp(DateTime utc) => (long)(utc - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime FromUnixTimestamp(long timestamp) => DateTime.UnixEpoch + Duration(timestamp);

    /// <summary>The start of the day in which this time lies, in UTC.</summary>
    public static long GetDayStartTimestamp(long timestamp) => AddDays(timestamp, 0);

    /// <summary>The start of the day this many days later, in UTC.</summary>
    public static long AddDays(long timestamp, int offset) => UnixTimestamp(FromUnixTimestamp(timestamp).Date.AddDays(offset));

    /// <summary>Full days from one time to the next.</summary>
    public static int GetDaysCount(long first, long next) => SecondsToFullDays(next - first);

    public static int SecondsToFullDays(double seconds) => (int)Duration(seconds).TotalDays;

    public static int SecondsToFullHours(double seconds) => (int)Duration(seconds).TotalHours;

    public static int SecondsToFullMinutes(double seconds) => (int)Duration(seconds).TotalMinutes;

    /// <summary>Days are counted in hours, as in 49:00:00.</summary>
    public static string SecondsToHHMMSS(TimeSpan ts) => $"{(int)ts.TotalHours:D2}:{ts.Minutes:D2}:{ts.Seconds:D2}";

    public static string SecondsToHHMMSS(double seconds) => SecondsToHHMMSS(Duration(seconds));

    /// <summary>Leaves out full hours.</summary>
    public static string SecondsToMMSS(TimeSpan ts) => $"{ts.Minutes:D2}:{ts.Seconds:D2}";

    public static string SecondsToMMSS(double seconds) => SecondsToMMSS(Duration(seconds));

    /// <summary>For countdowns: a negative time is shown as zero.</summary>
    public static string BuildHHMMSS(double time) => SecondsToHHMMSS(Math.Max(0, time));

    public static string BuildMMSS(double time) => SecondsToMMSS(Math.Max(0, time));

    /// <summary>
    /// In one unit, rounded down. Below a minute it's "just now", unless <paramref name="withSeconds"/> is set.
    /// </summary>
    public static TimedMessage ToTimedMessage(this TimeSpan ts, bool withSeconds = false) => (long)ts.TotalDays switch
    {
        > DaysInYear and var days => new(TimedMessage.yearsKey, days / DaysInYear),
        > DaysInMonth and var days => new(TimedMessage.monthKey, days / DaysInMonth),
        >= 1 and var days => new(TimedMessage.daysKey, days),
        _ when ts.TotalHours >= 1 => new(TimedMessage.hoursKey, ts.Hours),
        _ when ts.TotalMinutes >= 1 => new(TimedMessage.minutesKey, ts.Minutes),
        _ when withSeconds => new(TimedMessage.secondsKey, ts.Seconds),
        _ => new(TimedMessage.justNowKey, 0),
    };

    public static TimedMessage SecondsToTimedMessage(double seconds, bool withSeconds = false) =>
        Duration(seconds).ToTimedMessage(withSeconds);

    /// <summary>As in "for 5 minutes". The largest unit is days.</summary>
    public static TimedMessage SecondsToTimedMessageWithPrefix(double seconds) => Duration(seconds) switch
    {
        { TotalDays: >= 1 } ts => new("FOR_PLURAL_DAYS", ts.Days),
        { TotalHours: >= 1 } ts => new("FOR_PLURAL_HOURS", ts.Hours),
        { TotalMinutes: >= 1 } ts => new("FOR_PLURAL_MINUTES", ts.Minutes),
        var ts => new("FOR_PLURAL_SECONDS", ts.Seconds),
    };

    public static TimedMessage SecondsToHourTimedMessage(double seconds) =>
        new(TimedMessage.hoursKey, SecondsToFullHours(seconds));

    public static TimedMessage SecondsToSecondsTimedMessage(double seconds) =>
        new(TimedMessage.secondsKey, (long)Duration(seconds).TotalSeconds);

    /// <summary>Rounded to milliseconds, so that a float's error doesn't turn a minute into 59 seconds.</summary>
    public static TimeSpan Duration(double seconds) => TimeSpan.FromMilliseconds(
        (long)Math.Round(Math.Clamp(seconds, -LongestSeconds, LongestSeconds) * 1000, MidpointRounding.AwayFromZero));
}
