/*
 * Draws one upgrade board for a castle's mine; the UpgradeType given to the constructor decides
 * whether it deals in capacity or in time to fill. The constructor lays out every state at once,
 * and UpdateController then looks up the castle's next upgrade in GoldMines, keeps it in next and
 * shows the button, the lock notice or the completed notice. The board never calls
 * UpdateController itself, so its owner must do so before showing it and again after a purchase or
 * a change of castle. Buying and the reply to a lack of gold are left to the two callbacks.
 */
using Tarrowind.Bulwarth.UI.Other;

namespace Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

/// <summary>A board in the mine that sells the next step of its capacity or of its time to fill.</summary>
public sealed class GoldMineUpgradeController : Widget
{
    private readonly GoldMines mines;
    private readonly UpgradeType upgradeType;
    private readonly Tile tile;
    private readonly Label currValue = Value(12, Theme.FaintInk), nextValue = Value(13.5f, Theme.Gain);
    private readonly TextLine lockedDesc = new(new TextStyle(12.5f, Weight.Black) { Color = Theme.Cream });
    private readonly Widget arrow = new Picture(Sprites.Icons.ArrowRight) { Width = 13 }, lockedState, completedView;
    private readonly Particles sparkles = new(Effects.Sparkles);
    private MineUpgradeBase? next;

    /// <param name="lacksGold">Called with the price when the player can't pay it.</param>
    public GoldMineUpgradeController(GoldMines mines, UpgradeType upgradeType, Action buy, Action<double> lacksGold)
    {
        this.mines = mines;
        this.upgradeType = upgradeType;
        Size = new Vector2(250, 92);
        tile = IsCapacity ? new Tile(Sprites.Icons.Chest, Tile.Orange, 58) : new Tile(Sprites.Icons.Clock, Tile.Blue, 58);
        tile.Position = new Vector2(-83, 2);
        sparkles.Position = new Vector2(42, 48);
        Children =
        [
            new Picture(Sprites.Mine.Board),
            tile,
            new Column
            {
                Position = new Vector2(34, 1), Size = new Vector2(158, 74), Align = Align.TopLeft, Spacing = 1,
                Children =
                [
                    new TextLine(Theme.Heading, IsCapacity ? Texts.MineCapacity : Texts.MineFillTime),
                    new ShrinkBlankAndAlignUI { Height = 18, Children = [currValue, arrow, nextValue] },
                    GoldButton = new PriceButton(Sprites.Icons.Gold, ButtonLook.Go, buy) { Size = new Vector2(158, 34) },
                    lockedState = Notice(Theme.Outline.WithAlpha(0.82f), Sprites.Icons.Lock, lockedDesc),
                    completedView = Notice(Theme.Sand, Sprites.Icons.Star, new TextLine(Theme.Name, Texts.UpgradeMax)),
                ],
            },
            sparkles,
        ];
        // Reads next when the event fires, not when the handler is added, so the price is the one
        // from the latest UpdateController. The "!" holds because the button is active only while
        // next isn't null.
        GoldButton.Refused += () => lacksGold(next!.goldPrice);
    }

    public PriceButton GoldButton { get; }

    private bool IsCapacity => upgradeType == UpgradeType.GoldMineCapacity;

    public void UpdateController(int castle)
    {
        // Null means that nothing is left to buy; the rest of the method and the Refused handler
        // depend on this field.
        next = mines.Next(castle, upgradeType);
        currValue.Text = Say(mines.Value(castle, upgradeType));
        arrow.Active = nextValue.Active = next != null;
        // Exactly one of the three is active: the completed notice without a next step, the lock
        // notice while the step isn't reached, and otherwise the button. They share one slot in
        // the column, so keep the conditions exclusive.
        completedView.Active = next == null;
        lockedState.Active = next != null && !mines.IsReached(castle, next);
        GoldButton.Active = next != null && mines.IsReached(castle, next);
        // The texts below need an upgrade. After the last step they keep their old words, which
        // doesn't show because their widgets were just made inactive.
        if (next == null)
            return;
        nextValue.Text = Say(next.value);
        lockedDesc.Text = Texts.MineUpgradeLockedDesc(next.unlockWave);
        GoldButton.Price = AmountUtils.ToPrettyString(next.goldPrice);
        // A price that is too high leaves the button visible and only marks it.
        GoldButton.IsTooDear = !mines.CanBuy(castle, upgradeType);
    }

    public void Celebrate()
    {
        // Jumps to 1.25 times the size first, so that the tween has something to shrink from on
        // its way back to 1.
        tile.Scale = new Vector2(1.25f);
        tile.ScaleTo(1, 0.35f).With(Ease.OutBack);
        sparkles.Play();
    }

    private static Label Value(float size, Color color) => new() { Style = new TextStyle(size, Weight.Black) { Color = color } };

    private static Pill Notice(Color color, SpriteId icon, TextLine words) => new(color)
    {
        Size = new Vector2(158, 30), Spacing = 4, Padding = new Insets(6, 0, 10, 0),
        Children = [new Picture(icon) { Width = 23 }, words],
    };

    /// <summary>
    /// Both the current and the next value go through here, so they always share a unit: an amount
    /// for capacity, or seconds converted by DateUtils for the time to fill.
    /// </summary>
    private Phrase Say(double value) => IsCapacity
        ? AmountUtils.ToPrettyString(value)
        : Texts.MineCurrentParamsSecondToFill(DateUtils.SecondsToFullMinutes(value));
}
