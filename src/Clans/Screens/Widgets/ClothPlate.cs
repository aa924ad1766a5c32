/*
 * Paints a cloth panel in layers from back to front: a faint shade, the outline, the cloth, the
 * hem, and finally rays with a halo, clipped to the inside of the hem. Colors and RaysAt are read
 * on each draw.
 */
namespace Tarrowind.Clans.Screens.Widgets;

public readonly record struct ClothColors(Color Face, Color Shadow);

/// <summary>A background of coloured cloth with a gold hem and rays.</summary>
public class ClothPlate(ClothColors colors) : Widget
{
    private const float Radius = 9, RaysDiameter = 520;

    public static readonly ClothColors
        Clan = new(Color.Hex(0x3566B8), Color.Hex(0x27498C)), Player = new(Color.Hex(0x3E9450), Color.Hex(0x2A6E3C)),
        Battle = new(Color.Hex(0xC23B3B), Color.Hex(0x8E2433)), NoClan = new(Color.Hex(0x8D869A), Color.Hex(0x666073));

    private static readonly Color hem = Color.Hex(0xFFC93C);

    /// <summary>
    /// Looked up at the first draw and kept for later ones.
    /// </summary>
    private Sprite? rays;

    public ClothColors Colors { get; set; } = colors;

    /// <summary>The centre of the rays, measured from the upper left corner, y down. Null for the middle.</summary>
    public Vector2? RaysAt { get; set; }

    protected override void Draw(Painter painter)
    {
        var area = Area;
        painter.Fill(area with { Y = -2.6f }, Theme.Outline.WithAlpha(0.2f), Radius);
        painter.Fill(area.Grow(1.5f), Theme.Outline, Radius + 1.5f);
        painter.Fill(area, Colors.Shadow, Radius);
        // Starts 2.4 higher than the layer before, whose darker colour stays visible as the lower
        // edge.
        painter.Fill(area with { Y = 2.4f, Height = area.Height - 2.4f }, Colors.Face, Radius);
        painter.Fill(area.Grow(-3.4f), hem, Radius - 2.4f);
        // Covers the hem except for a band 4.6 - 3.4 = 1.2 wide.
        painter.Fill(area.Grow(-4.6f), Colors.Face, Radius - 3.6f);

        // The painter's y runs upwards, unlike that of RaysAt: on a plate 100 high, 30 from the
        // top becomes 70.
        var center = RaysAt is { } at ? new Vector2(at.X, area.Height - at.Y) : area.Center;
        var point = new Rect(center.X, center.Y, 0, 0);
        // Grows with the plate up to a height of about 117, where 0.36 of it reaches 42.
        var halo = MathF.Min(area.Height * 0.36f, 42);
        painter.BeginClip(area.Grow(-4.6f));
        rays ??= Stage.Library.Art.Find(Sprites.Clans.Window.Rays)!;
        painter.Sprite(rays, point.Grow(RaysDiameter / 2), Color.White.WithAlpha(0.09f));
        painter.Fill(point.Grow(halo), Color.White.WithAlpha(0.12f), halo);
        painter.EndClip();
    }
}
