namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Puts a building, or what hangs over it, where the town of the current castle has it.</summary>
/// <param name="coordinates">The building's place in each town.</param>
public sealed class BuildingPositionController(BattleSaveState saveState, Vector2[] coordinates) : Component
{
    /// <summary>From the building.</summary>
    public Vector2 Offset { get; init; }

    protected override void OnEnabled()
    {
        saveState.CastleChosen += Place;
        Place(saveState);
    }

    protected override void OnDisabled() => saveState.CastleChosen -= Place;

    private void Place(BattleSaveState chosen) => Object.Position = coordinates[chosen.Castle - 1] + Offset;
}
