using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Configuration.View;
using Tarrowind.Content;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Tells what a booster does before the player uses it.</summary>
public sealed class ConfirmBoosterScreen : PausingScreen
{
    private readonly BoosterType booster;

    public ConfirmBoosterScreen(BattleSession battle, BoosterType booster) : base(battle)
    {
        this.booster = booster;
        var isHurricane = booster == BoosterType.Hurricane;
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

    private int Stock => Battle.Save.GetBoosterAmount(booster);

    private void TakeBooster()
    {
        if (Stock > 0)
        {
            Battle.Save.IncrementBooster(booster, -1);
            Battle.State.instantBooster = booster;
        }

        Hide();
    }
}
