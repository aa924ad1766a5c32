namespace Tarrowind.GameCore.Features;

/// <summary>What the start-up hands to every feature.</summary>
public sealed class FeaturesInitOptions
{
    /// <summary>Told when the start-up fails.</summary>
    public FailBlock? OnError { get; set; }
}
