namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>A service that receives events. Each overrides only what it supports.</summary>
public abstract class AnalyticsService
{
    /// <summary>The name of the service's section in the analytics configuration.</summary>
    public abstract string ConfigKey { get; }

    /// <summary>Null until the game has connected to the framework.</summary>
    public IGameAdapter? GameAdapter { get; set; }

    public virtual IAnalyticsAdapter? AnalyticsAdapter { get; set; }

    public virtual void Init(JSONNode config) { }

    public abstract void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters);

    public abstract void SendEvent(string name);

    public virtual void AddNumberToUserProfile(string key, double value) { }

    public virtual void AddStringToUserProfile(string key, string? value) { }

    public virtual void AddBoolToUserProfile(string key, bool value) { }

    public virtual void AddCounterToUserProfile(string key, double delta) { }

    public virtual void ReportUserProfile() { }

    public virtual void SetUserProfileID(string? id) { }

    public virtual void ResumeApp() { }

    /// <summary>Replaces null by the text "null", for services that refuse parameters without a value.</summary>
    protected static Dictionary<string, object?> WithNullAsText(IEnumerable<KeyValuePair<string, object?>> parameters) =>
        parameters.ToDictionary(static pair => pair.Key, static object? (pair) => pair.Value ?? "null");
}
