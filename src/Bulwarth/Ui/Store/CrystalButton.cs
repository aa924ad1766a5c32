namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>Buys something for crystals. The price shows whether the player has enough.</summary>
public sealed class CrystalButton : PriceButton, IUpdate
{
    private readonly IShoppingState purse;
    private TextLine? words;

    /// <param name="refused">Called instead of <paramref name="buy"/> if the player has too few crystals.</param>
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

    /// <summary>The text before the price.</summary>
    public Phrase Words
    {
        init => (words = Content.Add(new TextLine(value))).SiblingIndex = 0;
    }

    public void Update()
    {
        var isTooDear = Cost > purse.Crystals;
        if (isTooDear != IsTooDear)
            IsTooDear = isTooDear;
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        words?.Style = Letters(Height * 0.34f);
    }
}
