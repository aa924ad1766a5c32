namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>Buys something for crystals, and follows the player's purse.</summary>
public sealed class CrystalButton : PriceButton, IUpdate
{
    private readonly IShoppingState purse;
    private TextLine? words;
    private Badge? missing;
    private double shownMissing;

    /// <param name="refused">Called in place of <paramref name="buy"/> while the crystals are too few.</param>
    public CrystalButton(IShoppingState purse, Action buy, Action refused)
        : base(Sprites.Icons.Crystal, ButtonLook.BuyWithCrystals, buy)
    {
        this.purse = purse;
        Refused += refused;
    }

    public double Cost
    {
        get;
        set
        {
            field = value;
            Price = AmountUtils.ToPrettyString(value);
            Update();
        }
    }

    /// <summary>Before the price.</summary>
    public Phrase Words
    {
        init => (words = Content.Add(new TextLine(value))).SiblingIndex = 0;
    }

    /// <summary>A large button keeps its colour, and tells on a red plate how many crystals are missing.</summary>
    public bool TellsMissing
    {
        init
        {
            if (value)
                missing = Add(new Badge { Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-16, 0) });
            // The cost may have come first.
            IsTooDear = false;
            Update();
        }
    }

    protected override ButtonLook LookWhenTooDear => missing == null ? base.LookWhenTooDear : ButtonLook.BuyWithCrystals;

    public void Update()
    {
        var lacks = Math.Max(0, Cost - purse.Crystals);
        if (lacks > 0 != IsTooDear)
            IsTooDear = lacks > 0;
        if (missing == null || lacks == shownMissing)
            return;
        shownMissing = lacks;
        missing.Text = lacks > 0 ? Texts.PriceMissing(AmountUtils.ToPrettyString(Math.Ceiling(lacks))) : default;
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        words?.Style = Letters(Height * 0.34f);
    }
}
