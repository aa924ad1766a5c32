namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Scenery that stands still. A window paints it once and then shows it as one picture, however many layers it has. Only as a
/// whole may it move or change its opacity.
/// </summary>
public sealed class Backdrop : SceneObject
{
    /// <summary>The heights between which it can be seen. On software OpenGL even clear and hidden pixels cost time.</summary>
    public (float Bottom, float Top) Band { get; init; } = (float.MinValue, float.MaxValue);

    internal Still? Still { get; set; }

    internal override void DrawChildren(Painter painter) => painter.PaintStill(this);
}
