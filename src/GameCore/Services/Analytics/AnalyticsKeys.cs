namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>Names of the events that more than one class knows.</summary>
public static class AnalyticsKeys
{
    public const string Purchase = "purchase", PostInstall = "Post install";
}
