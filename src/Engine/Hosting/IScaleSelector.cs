namespace Tarrowind.Engine.Hosting;

/// <summary>How fine pictures are drawn: pixels per unit.</summary>
public enum Scale
{
    x2 = 2,
    x3 = 3,
    x4 = 4,
    x5 = 5,
}

/// <summary>Decides how fine pictures are drawn. A host asks when its window opens or changes its size.</summary>
public interface IScaleSelector
{
    /// <param name="device">Its memory limits how fine pictures can be.</param>
    /// <param name="window">The window's size in pixels.</param>
    Scale DetectScale(Device device, Vector2 window);
}
