using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>Asks before the clan's perks are turned back into points, for crystals.</summary>
public sealed class PerksResetAlert : Alert
{
    /// <param name="pointsCount">What the clan gets back.</param>
    /// <param name="price">Crystals, as they are to be shown.</param>
    /// <param name="onButtonClicked">The player agrees.</param>
    public PerksResetAlert(long pointsCount, string price, Block onButtonClicked)
    {
        Icon = Sprites.Icons.Refresh;
        Title = Texts.KrgcUiPerksResetTitle;
        Message = Texts.KrgcUiPerksResetMessage;
        Content = _ => new Row
        {
            Spacing = Theme.Gap,
            Children =
            [
                new Picture(Sprites.Clans.Icons.Point) { Width = 36 },
                new Label(Texts.ClansPerksResetPlural(pointsCount)) { Style = Theme.Heading },
            ],
        };
        BackAnswer = new AlertButton(Texts.Cancel, null, ButtonLook.Neutral);
        var reset = Phrase.Words("{0}  {1} {2}", Texts.KrgcUiPerksResetButton, Sprites.Icons.Crystal, price);
        Answers = [BackAnswer, new AlertButton(reset, onButtonClicked, ButtonLook.BuyWithCrystals)];
    }
}
