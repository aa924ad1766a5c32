/*
 * Checks how DateUtils turns seconds into phrases, countdowns and calendar days. The phrases come
 * as a key with a count, and Terms makes the English text from them.
 */
namespace Tarrowind.GameCore.Tests.Frame.Text;

public class DateUtilsTests
{
    private const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    private static readonly Terms terms = new(Path.Combine(Library.Folder, "texts"), new Problems());

    /// <summary>
    /// Units are cut down, so a second less than a day is 23 hours, though 59.9996 seconds count as
    /// a full minute. Months start after 30 days and years after 365; the variant with prefix stays
    /// with days.
    /// </summary>
    [Theory]
    [InlineData(59, "just now", "for 59 seconds")]
    [InlineData(59.9996, "1 minute", "for 1 minute")]
    [InlineData(5 * Minute, "5 minutes", "for 5 minutes")]
    [InlineData(Day - 1, "23 hours", "for 23 hours")]
    [InlineData(30 * Day, "30 days", "for 30 days")]
    [InlineData(31 * Day, "1 month", "for 31 days")]
    [InlineData(365 * Day, "12 months", "for 365 days")]
    [InlineData(366 * Day, "1 year", "for 366 days")]
    public void A_duration_is_told_in_one_unit(double seconds, string expected, string expectedWithPrefix)
    {
        Assert.Equal(expected, terms.Say(DateUtils.SecondsToTimedMessage(seconds).ToPhrase()));
        Assert.Equal(expectedWithPrefix, terms.Say(DateUtils.SecondsToTimedMessageWithPrefix(seconds).ToPhrase()));
    }

    [Fact]
    public void Less_than_a_minute_is_counted_only_for_those_who_ask() =>
        Assert.Equal(new TimedMessage("PLURAL_SECONDS", 59), DateUtils.SecondsToTimedMessage(59, withSeconds: true));

    /// <summary>
    /// 50 hours less one second is 49 full hours, not 2 days.
    /// </summary>
    [Fact]
    public void A_fixed_unit_goes_on_beyond_the_next_larger_one() => Assert.Equal(("49 hours", "125 seconds"), (
        terms.Say(DateUtils.SecondsToHourTimedMessage(2 * Day + 2 * Hour - 1).ToPhrase()),
        terms.Say(DateUtils.SecondsToSecondsTimedMessage(125.9).ToPhrase())));

    /// <summary>
    /// Hours run on past 24, the short form drops them, and negative time shows as zero.
    /// </summary>
    [Theory]
    [InlineData(25 * Hour + 61, "25:01:01", "01:01")]
    [InlineData(3725, "01:02:05", "02:05")]
    [InlineData(-1, "00:00:00", "00:00")]
    public void Countdowns_show_every_second_down_to_zero(double seconds, string withHours, string withoutHours) =>
        Assert.Equal((withHours, withoutHours), (DateUtils.BuildHHMMSS(seconds), DateUtils.BuildMMSS(seconds)));

    /// <summary>
    /// Extreme values are limited to 365,000 days, about 999 years, on either side of 1970, which
    /// gives the years 2969 and 970.
    /// </summary>
    [Theory]
    [InlineData(long.MaxValue, 2969)]
    [InlineData(long.MinValue, 970)]
    public void Whatever_a_server_says_is_a_date_and_a_duration(long seconds, int year)
    {
        Assert.Equal(year, DateUtils.FromUnixTimestamp(DateUtils.AddDays(seconds, 1)).Year);
        Assert.Equal(365_000, Math.Abs(DateUtils.SecondsToFullDays(seconds)));
    }

    [Fact]
    public void Days_begin_at_midnight_in_UTC()
    {
        // AddDays counts from the start of the day: the last second of day 0 plus one day is the
        // midnight that begins day 1.
        Assert.Equal((0, Day), (DateUtils.GetDayStartTimestamp(Day - 1), DateUtils.AddDays(Day - 1, 1)));
        // GetDaysCount counts full days elapsed, not midnights: 86,401 seconds are 1 day although
        // they touch three dates.
        Assert.Equal((0, 1), (DateUtils.GetDaysCount(0, Day - 1), DateUtils.GetDaysCount(Day - 1, 2 * Day)));
        Assert.Equal(1_767_225_600, DateUtils.UnixTimestamp(new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc)));
    }
}
