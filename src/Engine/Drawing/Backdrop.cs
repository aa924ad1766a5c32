namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Scenery that stands still. A window shows a snapshot of it, and rarely has to paint its layers again. It may only move or
/// fade as a whole. Unless it fades, the snapshot hides everything painted before it, even where it has gaps.
/// </summary>
public sealed class Backdrop : SceneObject
{
    internal Still? Still { get; set; }

    internal override void DrawChildren(Painter painter) => painter.PaintStill(this);
}
