namespace Tarrowind.GameCore.Features;

/// <summary>What the start-up hands to every feature.</summary>
public sealed class FeaturesInitOptions
{
    /// <summary>Where alerts are shown: in front of everything but banners.</summary>
    public Widget? AlertsRoot { get; init; }

    /// <summary>Where the framework's own screens are shown: in front of every scene, behind the alerts.</summary>
    public Widget? ScreensRoot { get; init; }

    /// <summary>Where rewards fly to their counters: in front of every scene and screen.</summary>
    public Widget? DropItemSystemsRoot { get; init; }

    public IAppRestartController? AppRestartController { get; init; }

    /// <summary>Called each time the framework fails to start.</summary>
    public FailBlock? OnError { get; init; }
}
