namespace Tarrowind.Engine.Platform;

public enum AdKind
{
    /// <summary>The player watches it for a reward.</summary>
    Rewarded,

    /// <summary>Stands between two parts of the game.</summary>
    Interstitial,
}

/// <summary>How the player took an advertisement.</summary>
public readonly record struct AdView(bool EarnedReward, bool WasClicked = false);

/// <summary>Shows advertisements. A unit is a place in the game for which they are booked.</summary>
public interface IAds
{
    /// <summary>Once, before anything else.</summary>
    Task<Reply<bool>> Initialize(string sdkKey);

    /// <summary>One is loaded and can be shown at once.</summary>
    bool IsReady(AdKind kind, string unit);

    Task<Reply<string>> Load(AdKind kind, string unit);

    /// <summary>Answers when the advertisement is closed. The next one has to be loaded then.</summary>
    Task<Reply<AdView>> Show(AdKind kind, string unit);

    /// <summary>Shows the service's own page for developers.</summary>
    void ShowDebugger();
}
