namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The virtual screen that the game draws on: 667 x 375 units at a whole number of pixels a unit. It is fitted into the window,
/// whatever size that has, so resizing the window never changes a layout.
/// </summary>
public sealed class DeviceScreen(int step)
{
    public const int UnitsWide = 667, UnitsHigh = 375;
    public const int SmallestStep = (int)Scale.x2, LargestStep = (int)Scale.x5;

    /// <summary>Pixels per unit.</summary>
    public int Step { get; } = step;

    public int Width => UnitsWide * Step;

    public int Height => UnitsHigh * Step;

    public Vector2 Size => new(Width, Height);

    /// <summary>
    /// Pixels at the edges of the window that a notch or the round corners of the display cover. Only scenery lies there, so no
    /// widget has to make way for it.
    /// </summary>
    public Insets Notch { get; set; }

    /// <summary>
    /// Everything that the window shows: the screen and, where the window has another shape, what lies beside or above it.
    /// Scenery and shades reach this far.
    /// </summary>
    public Rect Visible { get; private set; } = new(0, 0, UnitsWide * step, UnitsHigh * step);

    /// <summary>Brings all of the screen into the middle of what no notch covers in a window of this many pixels.</summary>
    /// <returns>From the device screen, y up, to the window's pixels, y down.</returns>
    public Matrix3x2 FitInto(int width, int height)
    {
        // The same on both sides, so that its middle stays that of the window.
        var beside = MathF.Max(Notch.Left, Notch.Right);
        var free = new Vector2(width - 2 * beside, height - Notch.Top - Notch.Bottom);
        var scale = MathF.Min(free.X / Width, free.Y / Height);
        var (left, bottom) = ((width - Width * scale) / 2, Notch.Bottom + (free.Y - Height * scale) / 2);
        Visible = new Rect(-left / scale, -bottom / scale, width / scale, height / scale);
        return new Matrix3x2(scale, 0, 0, -scale, left, height - bottom);
    }
}
