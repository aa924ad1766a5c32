namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Hold the battle like a picture, where a window is higher than it is painted.</summary>
public sealed class Beams : Widget
{
    private const float Thickness = 12, Top = DeviceScreen.UnitsHigh;

    public Beams()
    {
        Anchor = Anchor.Fill;
        Children = [Beam(-Thickness), Beam(Top)];
    }

    protected override void Draw(Painter painter)
    {
        var window = GetUpwards<Canvas>()!.Visible;
        painter.Fill(window with { Height = -window.Y }, Theme.Outline);
        painter.Fill(window with { Y = Top, Height = window.Top - Top }, Theme.Outline);
    }

    /// <summary>Its ends are soft, so they lie outside.</summary>
    private static Picture Beam(float y) => new(Sprites.Battle.Beam)
    {
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(-100, y),
        Size = new Vector2(DeviceScreen.UnitsWide + 200, Thickness),
    };
}
