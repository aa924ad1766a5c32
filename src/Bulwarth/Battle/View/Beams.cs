namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Frames the battlefield in windows wider than its picture.</summary>
public sealed class Beams : Widget
{
    /// <summary>The edges of the battlefield's picture. A 21:9 window just fits between them.</summary>
    public const float Left = -Margin, Right = DeviceScreen.UnitsWide + Margin;

    private const float Margin = 120, Thickness = 12;

    public Beams()
    {
        Anchor = Anchor.Fill;
        Children = [Post(Left - Thickness / 2), Post(Right + Thickness / 2)];
    }

    protected override void Draw(Painter painter)
    {
        var window = GetUpwards<Canvas>()!.Visible;
        if (window.X >= Left)
            return;
        painter.Fill(window with { Width = Left - window.X }, Theme.Outline);
        painter.Fill(window with { X = Right, Width = window.Right - Right }, Theme.Outline);
    }

    /// <summary>Creates a post. Its soft ends lie outside the window.</summary>
    private static Picture Post(float x) => new(Sprites.Battle.Beam)
    {
        Anchor = Anchor.BottomLeft.Astride,
        Position = new Vector2(x, DeviceScreen.UnitsHigh / 2f),
        Size = new Vector2(DeviceScreen.UnitsHigh + 2 * Thickness, Thickness),
        Rotation = 90,
    };
}
