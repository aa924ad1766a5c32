namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Hangs over a building of the city and counts what the player can do there.</summary>
public abstract class BuildingWithCounter : Widget
{
    /// <summary>0 as long as the building is closed.</summary>
    public abstract int UpgradesCount { get; }
}
