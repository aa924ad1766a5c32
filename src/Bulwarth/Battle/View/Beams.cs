namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Frames the battlefield in windows that are higher or wider than it is painted.</summary>
public sealed class Beams : Widget
{
    /// <summary>The edges of the picture. A window of 21:9 lies just inside them.</summary>
    public const float Left = -Margin, Right = DeviceScreen.UnitsWide + Margin;

    private const float Margin = 120, Thickness = 12, Top = DeviceScreen.UnitsHigh;

    public Beams()
    {
        Anchor = Anchor.Fill;
        Children = [Post(Left - Thickness / 2), Post(Right + Thickness / 2), Beam(-Thickness), Beam(Top)];
    }

    protected override void Draw(Painter painter)
    {
        var window = GetUpwards<Canvas>()!.Visible;
        painter.Fill(window with { Height = -window.Y }, Theme.Outline);
        painter.Fill(window with { Y = Top, Height = window.Top - Top }, Theme.Outline);
        if (window.X >= Left)
            return;
        painter.Fill(window with { Width = Left - window.X }, Theme.Outline);
        painter.Fill(window with { X = Right, Width = window.Right - Right }, Theme.Outline);
    }

    /// <summary>The ends of the sprite are soft, so they lie outside the frame.</summary>
    private static Picture Beam(float y) => new(Sprites.Battle.Beam)
    {
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(Left - Thickness, y),
        Size = new Vector2(Right - Left + 2 * Thickness, Thickness),
    };

    private static Picture Post(float x) => new(Sprites.Battle.Beam)
    {
        Anchor = Anchor.BottomLeft.Astride,
        Position = new Vector2(x, Top / 2),
        Size = new Vector2(Top + 2 * Thickness, Thickness),
        Rotation = 90,
    };
}
