namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Moves a building, or the sign above it, to the building's position in the current castle's town.</summary>
/// <param name="coordinates">The building's position in each town.</param>
public sealed class BuildingPositionController(BattleSaveState saveState, Vector2[] coordinates) : Component
{
    /// <summary>Relative to the building's position.</summary>
    public Vector2 Offset { get; init; }

    protected override void OnEnabled()
    {
        saveState.CastleChosen += Place;
        Place(saveState);
    }

    protected override void OnDisabled() => saveState.CastleChosen -= Place;

    private void Place(BattleSaveState chosen) => Object.Position = coordinates[chosen.Castle - 1] + Offset;
}
