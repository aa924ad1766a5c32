/*
 * Stacks two kit sprites and a picture on a coloured square, with sizes taken from one constructor
 * argument. The level is built only when it is first set, so tiles without one carry no extra
 * widgets.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A coloured square with a picture in it, and perhaps a level on its lower edge.</summary>
public sealed class Tile : Widget
{
    /// <summary>Backgrounds that suit every picture.</summary>
    public static readonly Color
        Green = Color.Hex(0x8CC66A), Orange = Color.Hex(0xF5A54E), Blue = Color.Hex(0x7DBBFF), Red = Color.Hex(0xE8A08E);

    private readonly Picture picture;
    private Label? level;

    public Tile(SpriteId picture, Color color, float size = 40)
    {
        Color = color;
        Size = new Vector2(size);
        Add(new Picture(Sprites.Kit.TileLight) { Width = size * 0.72f });
        Add(new Picture(Sprites.Kit.Tile) { Anchor = Anchor.Fill });
        this.picture = Add(new Picture(picture) { Width = size * 0.8f });
    }

    public Color Color { get; set; }

    public SpriteId Picture
    {
        get => picture.Sprite;
        set => picture.Sprite = value;
    }

    public Phrase Level
    {
        get => level?.Text ?? default;
        // The first assignment adds the pill, even for an empty text; later ones only change its
        // label. Reading never creates it.
        set => (level ??= AddLevel()).Text = value;
    }

    protected override void Draw(Painter painter) => painter.Fill(Area.Grow(-1), Color, 7);

    private Label AddLevel()
    {
        var label = new Label { Style = Theme.Small };
        // The minimum width is worked out once, from the tile's width at this moment: 31.2 for a
        // width of 40.
        Add(new Pill(Theme.Outline)
        {
            Anchor = Anchor.Bottom, Position = new Vector2(0, -5), Height = 13, MinWidth = Width * 0.78f,
            Padding = new Insets(6, 0, 6, 0), Children = [label],
        });
        return label;
    }
}
