namespace Tarrowind.GameCore.Adapters;

/// <summary>Where the framework, the clans and the game report what players do.</summary>
public interface IAnalyticsAdapter
{
    void PostEvent(string eventName, IReadOnlyDictionary<string, object?>? data, AdditionalProps additionalProps);

    /// <summary>Adds to a number of the player's profile.</summary>
    void AddUserProfileCounter(string attributeKey, double delta);

    void AddStringToUserProfile(string key, string? value);

    void AddBoolToUserProfile(string key, bool value);
}

/// <summary>What an event tells besides its data: the day since the first launch, which session it is, the country.</summary>
public readonly record struct AdditionalProps(bool day, bool currentSession, bool country);
