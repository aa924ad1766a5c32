using System.Globalization;
using Tarrowind.GameCore.Features.DropItemSystem.Fx;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The player's gold, not abbreviated, and below it the gold picked up in this battle.</summary>
public sealed class CurrencyTextView : Widget
{
    private readonly TextLine amount = new(Theme.Bright(13) with { Drop = 0 })
    {
        Anchor = Anchor.Right, Position = new Vector2(-7, 0), Width = 40, Align = Align.Right,
    };

    private readonly Label found = new()
    {
        Style = Theme.Bright(11) with { Color = Theme.Gold },
        Anchor = new Anchor(new Vector2(1, 0), new Vector2(1, 0), new Vector2(1, 1)),
        Position = new Vector2(-7, 1),
    };

    private CurrencyAmount shown = -1, shownFound;

    public CurrencyTextView()
    {
        Size = new Vector2(70, 26);
        Children =
        [
            new Picture(Sprites.Battle.Hud.Plate) { Anchor = Anchor.Right, Width = 63 },
            amount,
            found,
            new Picture(Sprites.Battle.Hud.Coin)
            {
                Anchor = Anchor.Left.Astride, Position = new Vector2(11, 0),
                Components = [new GameDropItemReceiver(GameDropItemType.SoftCurrency), new DropReceiveScaleFx()],
            },
        ];
    }

    public void Show(CurrencyAmount money)
    {
        if (money == shown)
            return;
        shown = money;
        // The player may own a fraction of a coin, but prices are whole.
        amount.Text = Math.Floor(money).ToString("0", CultureInfo.InvariantCulture);
    }

    /// <summary>Shows the gold picked up from the field. It's paid later, with the reward.</summary>
    public void ShowFound(CurrencyAmount money)
    {
        if (money == shownFound)
            return;
        shownFound = money;
        found.Text = "+" + AmountUtils.ToPrettyString(money);
        found.KillTweens();
        found.Scale = new Vector2(1.5f);
        found.ScaleTo(1, 0.4f).With(Ease.OutBack);
    }
}
