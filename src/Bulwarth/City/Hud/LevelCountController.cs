namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>Which wave comes next in the player's castle.</summary>
public sealed class LevelCountController(Plate currentLevel, IBattleSaveState saveState) : Component
{
    protected override void OnEnabled() => currentLevel.Amount = $"{saveState.CastleWave + 1}";
}
