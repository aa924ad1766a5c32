/*
 * Asks before a booster is spent, and keeps the battle paused meanwhile. The constructor builds
 * the texts and both buttons, Show pauses and Hide resumes. TakeBooster takes one booster from the
 * save, hands it to the battle through instantBooster and closes the screen.
 */
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Configuration.View;
using Tarrowind.Content;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Tells what a booster does before the player uses it.</summary>
public sealed class ConfirmBoosterScreen : Screen
{
    private readonly BattleSession battle;
    private readonly BoosterType booster;

    public ConfirmBoosterScreen(BattleSession battle, BoosterType booster)
    {
        (this.battle, this.booster) = (battle, booster);
        // Any type other than Hurricane gets the texts for magic, so a further booster needs its
        // own case here.
        var isHurricane = booster == BoosterType.Hurricane;
        // The stock in the title is read once, when the screen is created.
        Content = new AlertFrame(BoosterViewConfig.Sprite(booster)!.Value,
            Phrase.Words("{0} x{1}", isHurricane ? Texts.BoosterHurricane : Texts.BoosterMagic, Stock),
            isHurricane ? Texts.BoosterHurricaneDesc : Texts.BoosterMagicDesc)
        {
            Answers =
            [
                new Button(Texts.BattleBoosterCancel, Hide) { Look = ButtonLook.Neutral },
                new Button(Texts.BattleBoosterUse, TakeBooster),
            ],
        };
    }

    public override ScreenType Type => ScreenType.ConfirmBooster;

    private int Stock => battle.Save.GetBoosterAmount(booster);

    public override void Show()
    {
        base.Show();
        battle.State.battlePaused.Value = true;
    }

    public override void Hide()
    {
        // Hiding a screen that isn't open must not lift a pause that something else has set.
        if (IsShown)
            battle.State.battlePaused.Value = false;
        base.Hide();
    }

    private void TakeBooster()
    {
        // The stock is read again at the press; at 0 nothing is spent and the screen just closes.
        if (Stock > 0)
        {
            battle.Save.IncrementBooster(booster, -1);
            battle.State.instantBooster = booster;
        }

        Hide();
    }
}
