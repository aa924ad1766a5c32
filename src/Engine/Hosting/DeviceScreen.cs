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
    /// Pixels at the window's edges that the display's notch or round corners cover. Only scenery is drawn there, so widgets need
    /// not make way for them.
    /// </summary>
    public Insets Notch { get; set; }

    /// <summary>
    /// Everything that the window shows: the screen and, if the window has another shape, what surrounds it. Scenery and shades
    /// reach this far.
    /// </summary>
    public Rect Visible { get; private set; } = new(0, 0, UnitsWide * step, UnitsHigh * step);

    /// <summary>
    /// Centres the screen, as large as possible, in the part of the window that no notch covers. Takes the window's size in
    /// pixels.
    /// </summary>
    /// <returns>Transforms device screen pixels, y up, to the window's pixels, y down.</returns>
    public Matrix3x2 FitInto(int width, int height)
    {
        // Equal margins keep the screen in the window's middle.
        var beside = MathF.Max(Notch.Left, Notch.Right);
        var free = new Vector2(width - 2 * beside, height - Notch.Top - Notch.Bottom);
        var scale = MathF.Min(free.X / Width, free.Y / Height);
        var left = (width - Width * scale) / 2;
        var bottom = Notch.Bottom + (free.Y - Height * scale) / 2;
        Visible = new Rect(-left / scale, -bottom / scale, width / scale, height / scale);
        return new Matrix3x2(scale, 0, 0, -scale, left, height - bottom);
    }
}
