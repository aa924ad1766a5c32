namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>
/// A picture that fills its area and has rounded corners, like a <see cref="Showcase"/>. What doesn't fit is cut off.
/// </summary>
public sealed class Landscape(SpriteId sprite = default) : Picture(sprite)
{
    /// <summary>The fraction of the surplus height that is cut off at the bottom. The rest is cut off at the top.</summary>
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
