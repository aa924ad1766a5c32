/*
 * Keeps the wave plate and the castle label in step with the chosen castle. OnCreated hangs the
 * label on the plate; after that, Show rewrites both texts whenever CastleChosen fires.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>Which wave comes next, and in which castle once the player knows more than one.</summary>
public sealed class LevelCountController(Plate currentLevel, BattleSaveState saveState, GameConfiguration config) : Component
{
    private readonly Label castle = new() { Style = Theme.Small with { Size = 9 } };

    protected override void OnCreated() => currentLevel.Add(new Pill(Theme.Outline)
    {
        Active = saveState.Castle > 1 || saveState.IsOpen(2, config),
        Floating = true, Anchor = Anchor.Bottom, Position = new Vector2(-1, -15), Padding = new Insets(7, 1, 7, 1),
        Children = [castle],
    });

    protected override void OnEnabled()
    {
        saveState.CastleChosen += Show;
        // A castle chosen while this was disabled raised no call here, so the texts are brought up
        // to date now.
        Show(saveState);
    }

    protected override void OnDisabled() => saveState.CastleChosen -= Show;

    private void Show(BattleSaveState save)
    {
        currentLevel.Amount = $"{save.NextWaveIn(save.Castle, config)}";
        castle.Text = Texts.CityCastle(save.Castle);
    }
}
