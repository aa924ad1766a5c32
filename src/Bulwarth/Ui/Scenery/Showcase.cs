/*
 * Paints a rounded panel and stacks turning rays, a glow and the given widget on it, from back to
 * front.
 */
namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>A coloured panel on a card that shows something in turning light.</summary>
public sealed class Showcase : Widget
{
    public const float Radius = 7;

    public Showcase(Vector2 size, Color color, Widget thing)
    {
        Size = size;
        Color = color;
        // The panel's diagonal as diameter lets the rays reach the corners while turning; the
        // clipping widget cuts off the excess.
        Children =
        [
            new Widget { Anchor = Anchor.Fill, Clips = true, Children = [new Rays(size.Length(), 0.26f)] },
            new Picture(Sprites.Room.Glow) { Width = size.Y, Alpha = 0.7f },
            thing,
        ];
    }

    public Color Color { get; set; }

    protected override void Draw(Painter painter) => painter.Fill(Area, Color, Radius);
}
