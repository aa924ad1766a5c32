namespace Tarrowind.Engine.Platform;

public enum AdKind
{
    /// <summary>An advertisement that the player watches for a reward.</summary>
    Rewarded,

    /// <summary>Shown between two parts of the game.</summary>
    Interstitial,
}

/// <summary>How the player reacted to an advertisement.</summary>
public readonly record struct AdView(bool EarnedReward, bool WasClicked = false);

/// <summary>Shows advertisements. A unit is a place in the game for which they are booked.</summary>
public interface IAds
{
    /// <summary>Call once, before anything else.</summary>
    Task<Reply<bool>> Initialize(string sdkKey);

    /// <summary>Whether an advertisement is loaded and can be shown at once.</summary>
    bool IsReady(AdKind kind, string unit);

    Task<Reply<string>> Load(AdKind kind, string unit);

    /// <summary>Completes when the advertisement is closed. The next one has to be loaded after that.</summary>
    Task<Reply<AdView>> Show(AdKind kind, string unit);

    /// <summary>Shows the ad network's own page for developers.</summary>
    void ShowDebugger();
}
