using System.Globalization;

namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Formats scores and times for the clans' screens.</summary>
public static class Wording
{
    /// <summary>Formats with up to two decimals, and never with an exponent.</summary>
    public static string Plain(double number) => number.ToString("0.##", CultureInfo.InvariantCulture);

    public static string Signed(double change) => change.ToString("+#;-#;0", CultureInfo.InvariantCulture);

    /// <summary>"5 months", or "just now" for less than a minute.</summary>
    public static Phrase Span(long seconds) => DateUtils.SecondsToTimedMessage(Math.Max(0, seconds)).ToPhrase();

    public static bool IsOnline(long secondsAway) => secondsAway < 60;

    /// <summary>"Online", or "Offline 2 hours".</summary>
    public static Phrase Online(long secondsAway) =>
        IsOnline(secondsAway) ? Texts.ClansOnline : Phrase.Words("{0} {1}", Texts.ClansOffline, Span(secondsAway));

    /// <summary>The week's change in score. Empty if 0, or if the player has been away for a week.</summary>
    public static string WeeklyScore(IPlayerProfile profile, long secondsAway) =>
        profile.WeeklyScore != 0 && secondsAway < DateUtils.DaysInWeek * DateUtils.SecondsInDay
            ? Signed(profile.WeeklyScore)
            : "";

    /// <summary>A count for a mark with space for one character: "!" from 10 on, and empty for 0.</summary>
    public static string OneDigit(int count) => count switch { <= 0 => "", < 10 => $"{count}", _ => "!" };
}
