namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Scenery that stands still. A window paints it once and then shows it as one picture, however many layers it has. It may
/// only move or fade as a whole. It hides everything painted before it, even where it has gaps.
/// </summary>
public sealed class Backdrop : SceneObject
{
    internal Still? Still { get; set; }

    internal override void DrawChildren(Painter painter) => painter.PaintStill(this);
}
