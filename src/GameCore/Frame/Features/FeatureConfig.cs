namespace Tarrowind.GameCore.Features;

/// <summary>The settings of a feature that a game can do without.</summary>
public record FeatureConfig
{
    /// <summary>A feature that is switched off is not built, and no other waits for it.</summary>
    public bool Enabled { get; init; } = true;
}
