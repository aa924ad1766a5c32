namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>The sunken background of a list.</summary>
public sealed class Well : Widget
{
    private Sprite? ground;

    protected override void Draw(Painter painter) =>
        painter.Sprite(ground ??= Stage.Library.Art.Find(Sprites.Clans.Window.Well)!, Area, Color.White);
}
