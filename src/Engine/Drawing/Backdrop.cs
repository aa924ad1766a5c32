namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Scenery that stands still. A window paints it once and then shows it as one picture, however many layers it has. Only as a
/// whole may it move or change its opacity. It hides all that was painted before it, also where it leaves gaps.
/// </summary>
public sealed class Backdrop : SceneObject
{
    internal Still? Still { get; set; }

    internal override void DrawChildren(Painter painter) => painter.PaintStill(this);
}
