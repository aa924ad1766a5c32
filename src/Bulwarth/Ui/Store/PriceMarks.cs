namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>A red star that says what percentage the player saves.</summary>
public sealed class SavingMark : Widget
{
    public SavingMark(int percent, float size)
    {
        Size = new Vector2(size);
        Rotation = 10;
        Active = percent > 0;
        var letters = Theme.Bright(MathF.Max(9, size * 0.28f)) with { OutlineWidth = size * 0.026f, Drop = 0 };
        Add(new Picture(Sprites.Room.Saving) { Width = size });
        Add(new Label(Texts.ShopItemProfit(percent)) { Style = letters });
    }
}

/// <summary>The price without the discount, struck through.</summary>
public sealed class FormerPrice : Pill
{
    private readonly Label price;

    /// <param name="currency">None for real money, whose symbol is part of the text.</param>
    public FormerPrice(float letters, SpriteId currency = default) : base(Theme.Outline)
    {
        Height = letters + 7;
        Spacing = 2;
        Padding = new Insets(currency.IsNone ? 7 : 4, 0, 7, 0);
        Add(new Picture(currency) { Width = letters + 4, Active = !currency.IsNone });
        price = Add(new Label { Style = new TextStyle(letters, Weight.Black) { Color = Theme.Cream } });
        price.Add(new Pill(Color.Hex(0xFF5A44))
        {
            Anchor = new Anchor(new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Vector2(0.5f)),
            SizeDelta = new Vector2(5, letters * 0.11f), Rotation = 16,
        });
    }

    public Phrase Price
    {
        get => price.Text;
        set => price.Text = value;
    }

    /// <summary>The price in crystals without the discount, as text.</summary>
    /// <param name="saved">The discount, from 0 to below 1.</param>
    public static string Of(double crystals, double saved) => AmountUtils.ToPrettyString(crystals / (1 - saved));
}
