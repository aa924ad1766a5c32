using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>Asks for confirmation before crystals are spent to turn the clan's perks back into points.</summary>
public sealed class PerksResetAlert : Alert
{
    /// <param name="pointsCount">Points that the clan gets back.</param>
    /// <param name="price">In crystals, formatted for display.</param>
    /// <param name="onButtonClicked">Called when the player agrees.</param>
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
