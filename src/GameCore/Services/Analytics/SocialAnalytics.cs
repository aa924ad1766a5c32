namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>A social network's events service. Some events are also sent under the network's own names.</summary>
public sealed class SocialAnalytics(DataFolder folder) : AnalyticsService
{
    private static readonly Dictionary<string, string> predefined = new()
    {
        ["open_game_in_3_days"] = "completed_registration",
        ["open_game_in_7_days"] = "unlocked_achievement",
        ["ads_view"] = "achieved_level",
        ["tutorial_completed"] = "completed_tutorial",
    };

    private readonly ReportFile file = new(folder, "social");
    private bool isInitialized;

    public override string ConfigKey => "";

    public override void Init(JSONNode config) => Call("activate");

    public override void ResumeApp() => Call("activate");

    public override void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        if (predefined.TryGetValue(name, out var mirrored))
            SendEvent(mirrored);
        file.Write("event", ("name", name), ("parameters", WithNullAsText(parameters)));
    }

    public override void SendEvent(string name) => file.Write("event", ("name", name));

    public void SetAdvertiserTracking(bool isEnabled) => Call("advertiser_tracking", ("enabled", isEnabled));

    /// <summary>Initialises the service on the first call, which may come from analytics or from the tracking consent.</summary>
    private void Call(string call, params ReadOnlySpan<(string, object?)> arguments)
    {
        if (!isInitialized)
            file.Write("initialize");
        isInitialized = true;
        file.Write(call, arguments);
    }
}
