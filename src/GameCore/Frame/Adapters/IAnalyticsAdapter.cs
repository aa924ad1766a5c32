namespace Tarrowind.GameCore.Adapters;

/// <summary>Where the framework, the clans and the game report what players do.</summary>
public interface IAnalyticsAdapter
{
    void PostEvent(string eventName, IReadOnlyDictionary<string, object?>? data, AdditionalProps additionalProps);

    /// <summary>Adds to a counter in the player's profile.</summary>
    void AddUserProfileCounter(string attributeKey, double delta);

    void AddStringToUserProfile(string key, string? value);

    void AddBoolToUserProfile(string key, bool value);
}

/// <summary>What to add to an event's data: days since the first launch, the session number, the country.</summary>
public readonly record struct AdditionalProps(bool day, bool currentSession, bool country);
