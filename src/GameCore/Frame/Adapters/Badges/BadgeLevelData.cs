using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Adapters;

/// <summary>What one level of a badge looks like, and what it takes to get there.</summary>
public sealed record BadgeLevelData
{
    /// <summary>Not loaded directly: each view loads an instance of its own.</summary>
    public LoadableSprite? LargeIcon { get; init; }

    public LoadableSprite? MediumIcon { get; init; }

    public LoadableSprite? SmallIcon { get; init; }

    /// <summary>Key of the text that shows <see cref="UpgradeValue"/> with its unit.</summary>
    public string? ValueUnitKey { get; init; }

    /// <summary>The total progress needed for this level.</summary>
    public double UpgradeValue { get; init; }

    /// <summary>In hard currency.</summary>
    public int Price { get; init; }

    /// <summary>Returns this level with the value and price from a server. If either is missing, the old one is kept.</summary>
    public BadgeLevelData ApplyJson(JSONNode node) => this with
    {
        UpgradeValue = node["upgrade_value"].GetDoubleOrDefault(UpgradeValue),
        Price = node["price"].GetIntOrDefault(Price),
    };
}
