namespace Tarrowind.Utils;

/// <summary>Unix times and durations, both in seconds, and how they are shown.</summary>
public static class DateUtils
{
    public const int SecondsInDay = 86400, DaysInWeek = 7, DaysInMonth = 30, DaysInYear = 365;

    /// <summary>A thousand years. Servers and files may name any number; what is further off is brought back to this.</summary>
    private const long LongestSeconds = 1000L * DaysInYear * SecondsInDay;

    public static long UnixTimestamp(DateTime utc) => (long)(utc - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime FromUnixTimestamp(long timestamp) => DateTime.UnixEpoch + Duration(timestamp);

    /// <summary>When the day began, in UTC.</summary>
    public static long GetDayStartTimestamp(long timestamp) => AddDays(timestamp, 0);

    /// <summary>When the day begins that is so many days later, in UTC.</summary>
    public static long AddDays(long timestamp, int offset) => UnixTimestamp(FromUnixTimestamp(timestamp).Date.AddDays(offset));

    /// <summary>Full days from one time to the next.</summary>
    public static int GetDaysCount(long first, long next) => SecondsToFullDays(next - first);

    public static int SecondsToFullDays(double seconds) => (int)Duration(seconds).TotalDays;

    public static int SecondsToFullHours(double seconds) => (int)Duration(seconds).TotalHours;

    public static int SecondsToFullMinutes(double seconds) => (int)Duration(seconds).TotalMinutes;

    /// <summary>Hours go on beyond a day.</summary>
    public static string SecondsToHHMMSS(TimeSpan ts) => $"{(int)ts.TotalHours:D2}:{ts.Minutes:D2}:{ts.Seconds:D2}";

    public static string SecondsToHHMMSS(double seconds) => SecondsToHHMMSS(Duration(seconds));

    /// <summary>Leaves full hours out.</summary>
    public static string SecondsToMMSS(TimeSpan ts) => $"{ts.Minutes:D2}:{ts.Seconds:D2}";

    public static string SecondsToMMSS(double seconds) => SecondsToMMSS(Duration(seconds));

    /// <summary>For countdowns: they stop at zero.</summary>
    public static string BuildHHMMSS(double time) => SecondsToHHMMSS(Math.Max(0, time));

    public static string BuildMMSS(double time) => SecondsToMMSS(Math.Max(0, time));

    /// <summary>In the largest unit of which there is a whole one.</summary>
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

    /// <summary>"For 5 minutes". Knows nothing longer than days.</summary>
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

    /// <summary>Rounded to milliseconds, so that a minute that a float cannot hold exactly is still a minute.</summary>
    public static TimeSpan Duration(double seconds) => TimeSpan.FromMilliseconds(
        (long)Math.Round(Math.Clamp(seconds, -LongestSeconds, LongestSeconds) * 1000, MidpointRounding.AwayFromZero));
}
