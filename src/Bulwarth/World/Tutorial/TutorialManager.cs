namespace Tarrowind.Bulwarth.World.Tutorial;

/// <summary>Knows how far the player has been led through the game.</summary>
public sealed class TutorialManager(IBattleSaveState battleSaveState)
{
    /// <summary>
    /// The step of the tutorial through the first battles. Buildings and errands open at certain steps, so a player whom nobody
    /// leads is past them all.
    /// </summary>
    public int CurrentStepInMain() => int.MaxValue;

    /// <summary>In the first battles the commandant waits until he is explained.</summary>
    public bool IsCommandantMovePermitted() => battleSaveState.Level > 2 || CurrentStepInMain() > 8;
}
