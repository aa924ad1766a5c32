namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>Names of events used by more than one class.</summary>
public static class AnalyticsKeys
{
    public const string Purchase = "purchase", PostInstall = "Post install";
}
