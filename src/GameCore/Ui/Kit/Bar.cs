namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>The colour of a bar: green, yellow or red. The bar's value doesn't change it.</summary>
public enum Band
{
    High,
    Middle,
    Low,
}

/// <summary>The pictures of bars of one height: the empty track, then its filling in each <see cref="Band"/>.</summary>
public sealed record BarLook(SpriteId Track, SpriteId High, SpriteId Middle, SpriteId Low)
{
    public static readonly BarLook Normal = new(Sprites.Kit.Bar, Sprites.Kit.BarGreen, Sprites.Kit.BarYellow, Sprites.Kit.BarRed);

    /// <summary>High enough for text.</summary>
    public static readonly BarLook Large = new(
        Sprites.Kit.BarLarge, Sprites.Kit.BarGreenLarge, Sprites.Kit.BarYellowLarge, Sprites.Kit.BarRedLarge);

    public static readonly BarLook Thin = new(
        Sprites.Kit.BarThin, Sprites.Kit.BarGreenThin, Sprites.Kit.BarYellowThin, Sprites.Kit.BarRedThin);
}

/// <summary>Shows how much of something there is.</summary>
public class Bar : Gauge
{
    private const float Rim = 1.4f;

    private static readonly TextStyle letters = new(12, Weight.Black) { Outline = Theme.Outline, OutlineWidth = 1 };

    private readonly BarLook look;
    private readonly Picture fill = new();
    private Label? label;

    public Bar(BarLook look)
    {
        this.look = look;
        Width = 150;
        Add(new Picture(look.Track) { Anchor = Anchor.Fill });
        Add(fill);
    }

    public Band Band
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Shown in the middle, for bars that are high enough.</summary>
    public Phrase Text
    {
        get => label?.Text ?? default;
        set => (label ??= Add(new Label { Floating = true, Style = letters })).Text = value;
    }

    /// <summary>A picture that overlaps the bar's left end.</summary>
    public SpriteId Icon
    {
        init => Add(new Picture(value)
        {
            Floating = true, Width = 30, Anchor = Anchor.Left.Astride, Position = new Vector2(-1, 0),
        });
    }

    protected override void ShowValue()
    {
        fill.Active = Part > 0;
        fill.Sprite = Band switch { Band.High => look.High, Band.Middle => look.Middle, _ => look.Low };
        // A filling is never shorter than its two round ends.
        var part = MathF.Max(Part, (Height - Rim * 2) / (Width - Rim * 2));
        fill.Anchor = new Anchor(Vector2.Zero, new Vector2(part, 1), Vector2.Zero);
        fill.SizeDelta = new Vector2(Rim * 2 * (1 - part), 0);
    }
}
