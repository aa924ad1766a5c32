namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Shows its children as a world that can be moved, zoomed and shaken. By default, positions in it equal those on the screen.
/// Put it in a canvas.
/// </summary>
public sealed class Camera : SceneObject, IUpdate
{
    private static readonly Vector2 middle = new(DeviceScreen.UnitsWide / 2f, DeviceScreen.UnitsHigh / 2f);

    private Vector2 center = middle, offset;
    private float zoom = 1, shakeZoom = 1, strength, secondsLeft, shakeSeconds;

    /// <summary>The point of the world that is shown in the middle of the screen.</summary>
    public Vector2 Center
    {
        get => center;
        set => Change(ref center, value);
    }

    /// <summary>2 shows everything twice as large.</summary>
    public float Zoom
    {
        get => zoom;
        set => Change(ref zoom, value);
    }

    /// <summary>Makes the view tremble and come to rest.</summary>
    /// <param name="units">How far the view moves at first.</param>
    public void Shake(float units = 4, float seconds = 0.4f)
    {
        // A weak shake doesn't cut a stronger one short.
        if (units < strength * secondsLeft / Math.Max(shakeSeconds, 1e-6f))
            return;
        strength = units;
        secondsLeft = seconds;
        shakeSeconds = seconds;
    }

    public void Update()
    {
        if (secondsLeft <= 0)
            return;

        secondsLeft = Math.Max(0, secondsLeft - Stage.Clock.Delta);
        var time = shakeSeconds - secondsLeft;
        var reach = strength * secondsLeft / shakeSeconds;
        // Two sine waves of unrelated periods, mostly vertical, look more natural than random jitter.
        Change(ref offset, new Vector2(0.6f * MathF.Sin(time * 47), MathF.Cos(time * 61)) * reach);
        // Zooms in just enough to keep the world's edge out of sight.
        Change(ref shakeZoom, 1 + reach * 2 / DeviceScreen.UnitsHigh);
    }

    protected override Matrix3x2 Local() => Matrix3x2.CreateTranslation(-center) * Matrix3x2.CreateScale(zoom * shakeZoom)
        * Matrix3x2.CreateTranslation(middle + offset) * base.Local();
}
