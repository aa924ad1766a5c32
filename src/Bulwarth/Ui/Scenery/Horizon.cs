namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Plain sky and plain ground behind a landscape, for windows that are much taller than the painting.</summary>
internal sealed class Horizon(Color above, Color below) : SceneObject
{
    private const float Height = 150;

    protected override void Draw(Painter painter)
    {
        var window = GetUpwards<Canvas>()!.Visible;
        painter.Fill(window with { Height = Height - window.Y }, below);
        painter.Fill(window with { Y = Height, Height = window.Top - Height }, above);
    }
}
