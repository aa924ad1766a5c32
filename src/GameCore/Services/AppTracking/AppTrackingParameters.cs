namespace Tarrowind.GameCore.Features.AppTracking;

/// <summary>The remotely configured rules of the consent flow. Times are seconds. An empty file switches the flow off.</summary>
public sealed class AppTrackingParameters(JSONNode node)
{
    public bool Enabled { get; } = node["enabled"].AsBool();

    /// <summary>The version of the alert's wording, for analytics.</summary>
    public string? Version { get; } = node["version"].Text;

    public long TimeBetweenAlerts { get; } = node["time_between_alerts"].AsLong();

    public long MinOnlineTime { get; } = node["min_online_time"].AsLong();

    /// <summary>Minimum time since the first launch.</summary>
    public long MinOfflineTime { get; } = node["min_offline_time"].AsLong();

    public long MinSessionTime { get; } = node["min_session_time"].AsLong();

    public bool SkipGameAlert { get; } = node["skip_game_alert"].AsBool();

    public bool RequestAuthorizationOnInit { get; } = node["request_on_init"].AsBool();

    public bool RepeatAttributionProcessingOnApprovedTracking { get; } = node["repeat_attribution_check"].AsBool();
}
