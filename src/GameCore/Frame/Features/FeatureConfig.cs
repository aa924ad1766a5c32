namespace Tarrowind.GameCore.Features;

/// <summary>The settings of an optional feature.</summary>
public record FeatureConfig
{
    /// <summary>If false, the feature isn't built, and others don't wait for it.</summary>
    public bool Enabled { get; init; } = true;
}
