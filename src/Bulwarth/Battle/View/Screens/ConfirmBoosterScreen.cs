namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Explains a booster, and asks whether to use it.</summary>
public sealed class ConfirmBoosterScreen(BattleSession battle) : Screen
{
    public override ScreenType Type => ScreenType.ConfirmBooster;

    /// <summary>The hurricane or the magic wand. Set it before showing the screen.</summary>
    public BoosterType BoosterType { get; set; }

    public override void Show()
    {
        var title = Phrase.Words("{0} x{1}", BoosterViewConfig.Name(BoosterType), battle.Save.GetBoosterAmount(BoosterType));
        Content = new AlertFrame(BoosterViewConfig.Sprite(BoosterType)!.Value, title, BoosterViewConfig.Description(BoosterType))
        {
            Answers =
            [
                new Button(Texts.BattleBoosterCancel, Hide) { Look = ButtonLook.Neutral },
                new Button(Texts.BattleBoosterUse, TakeBooster),
            ],
        };
        base.Show();
    }

    private void TakeBooster()
    {
        battle.Manager.UseBooster(BoosterType);
        Hide();
    }
}
