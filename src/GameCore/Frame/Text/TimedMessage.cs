namespace Tarrowind.Utils;

/// <summary>A duration in a single unit: the key of a text and the number to fill in.</summary>
public readonly record struct TimedMessage(string key, long valueCount)
{
    public const string yearsKey = "PLURAL_YEARS";
    public const string monthKey = "PLURAL_MONTH";
    public const string daysKey = "PLURAL_DAYS";
    public const string hoursKey = "PLURAL_HOURS";
    public const string minutesKey = "PLURAL_MINUTES";
    public const string secondsKey = "PLURAL_SECONDS";
    public const string justNowKey = "JUST_NOW";

    public Phrase ToPhrase() => Phrase.Of(key, valueCount);
}
