namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Fills a window with round corners, like those of the <see cref="Showcase"/>. What does not fit in is cut off.</summary>
public sealed class Landscape(SpriteId sprite = default) : Picture(sprite)
{
    /// <summary>Which part of the surplus height is cut off below, from 0 to 1. The rest is cut off above.</summary>
    public float Lift { get; init; } = 0.5f;

    protected override void Draw(Painter painter)
    {
        if (Image is not { } view)
            return;
        var size = view.Size * MathF.Max(Width / view.Size.X, Height / view.Size.Y);
        painter.BeginRoundClip(Area, Showcase.Radius);
        painter.Sprite(view, new Rect((Width - size.X) / 2, (Height - size.Y) * Lift, size.X, size.Y), Color.White);
        painter.EndClip();
    }
}
