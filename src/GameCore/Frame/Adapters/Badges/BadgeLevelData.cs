using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Adapters;

/// <summary>What one level of a badge looks like, and what it takes to get there.</summary>
public sealed record BadgeLevelData
{
    /// <summary>This and the other two are never loaded themselves.</summary>
    public LoadableSprite? LargeIcon { get; init; }

    public LoadableSprite? MediumIcon { get; init; }

    public LoadableSprite? SmallIcon { get; init; }

    /// <summary>The text that shows <see cref="UpgradeValue"/> with its unit.</summary>
    public string? ValueUnitKey { get; init; }

    /// <summary>The progress that reaches this level.</summary>
    public double UpgradeValue { get; init; }

    /// <summary>Hard currency.</summary>
    public int Price { get; init; }

    /// <summary>The same level with value and price from a server, as far as it names them.</summary>
    public BadgeLevelData ApplyJson(JSONNode node) => this with
    {
        UpgradeValue = node["upgrade_value"].GetDoubleOrDefault(UpgradeValue),
        Price = node["price"].GetIntOrDefault(Price),
    };
}
