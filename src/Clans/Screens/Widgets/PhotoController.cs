using Tarrowind.GameCore.Ui.BackPress;

namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// Shows a photo over the whole parent. A pinch or a double tap zooms, and a drag then moves the photo. A tap or the back key
/// closes it, and so does dragging or pinching the fitted photo away.
/// </summary>
public sealed class PhotoController : Fader, IPressHandler, IDragHandler, IPinchHandler, IBackPressListener
{
    private const float Seconds = 0.2f;

    /// <summary>Fractions of the fitted scale: the minimum, and the limit below which letting go closes the photo.</summary>
    private const float SmallestPart = 0.5f, ClosingPart = 0.65f;

    /// <summary>How far a drag must go to close the photo, and how much further until the background has faded.</summary>
    private const float DismissDistance = 100, DismissFade = 50;

    private readonly Shade background = new() { Floating = true };
    private readonly Picture image = new() { Floating = true };
    private float minScale;
    private bool isPinched, wasPinched, isDismissed, isSecondTap;
    private Tween? singleTap;

    public PhotoController() : base(Seconds)
    {
        Floating = true;
        Anchor = Anchor.Fill;
        Children = [background, image];
        AddComponent(new BackPressListening(this));
    }

    /// <summary>1 shows the photo at its original size.</summary>
    public float PhotoScale
    {
        get => image.Scale.X;
        private set
        {
            image.Scale = new Vector2(value);
            MoveTo(image.Position);
        }
    }

    /// <summary>The photo's original size or, if it is smaller than the viewer, the fitted one.</summary>
    private float MaxScale => MathF.Max(1, minScale);

    private bool IsFitted => MathF.Abs(PhotoScale - minScale) < 0.001f;

    public void Show(Sprite photo)
    {
        if (photo.Size.X <= 0 || photo.Size.Y <= 0)
            return;
        image.KillTweens();
        image.Image = photo;
        background.Alpha = 1;
        isDismissed = false;
        PhotoScale = minScale = MathF.Min(Width / photo.Size.X, Height / photo.Size.Y);
        image.Position = Vector2.Zero;
        Fade(true);
    }

    public void Close() => Fade(false);

    public void Zoom() => ZoomTo(IsFitted ? MaxScale : minScale);

    bool IBackPressListener.OnBackPress()
    {
        Close();
        return true;
    }

    void IPressHandler.Pressed(PointerEvent pointer)
    {
        wasPinched = isPinched;
        isSecondTap = singleTap is { IsOver: false };
        // The second tap may end after the photo would have closed.
        singleTap?.Kill();
    }

    void IPressHandler.Clicked(PointerEvent pointer)
    {
        if (wasPinched || pointer.IsDragging)
            return;
        if (isSecondTap)
            Zoom();
        else
            singleTap = image.Later(Seconds, Close).InRealTime();
    }

    void IDragHandler.Dragged(PointerEvent pointer)
    {
        if (wasPinched)
            return;
        var at = FromScreen(pointer.Position);
        if (!IsFitted)
        {
            MoveTo(image.Position + at - FromScreen(pointer.Position - pointer.Delta));
            return;
        }

        var pull = at.Y - FromScreen(pointer.PressedAt).Y;
        image.Position = new Vector2(0, pull);
        isDismissed = MathF.Abs(pull) >= DismissDistance;
        background.Alpha = 1 - Math.Clamp((MathF.Abs(pull) - DismissDistance) / DismissFade, 0, 1);
    }

    void IDragHandler.DragEnded(PointerEvent pointer)
    {
        if (isDismissed)
            Close();
        else if (IsFitted)
            image.SlideToY(0, Seconds).InRealTime();
    }

    void IPinchHandler.PinchBegan(Pinch pinch)
    {
        image.KillTweens();
        isPinched = true;
        wasPinched = true;
        isDismissed = false;
        background.Alpha = 1;
    }

    void IPinchHandler.Pinched(Pinch pinch)
    {
        var before = pinch.Distance - pinch.Change;
        if (before > 0)
            PhotoScale = Math.Clamp(PhotoScale * pinch.Distance / before, minScale * SmallestPart, MaxScale);
    }

    void IPinchHandler.PinchEnded(Pinch pinch)
    {
        isPinched = false;
        if (PhotoScale <= minScale * ClosingPart)
            Close();
        if (PhotoScale < minScale)
            ZoomTo(minScale);
    }

    private void ZoomTo(float scale) => image.Change(() => PhotoScale, value => PhotoScale = value, scale, Seconds).InRealTime();

    /// <summary>Moves the photo, but never uncovers the area that it fills when fitted.</summary>
    private void MoveTo(Vector2 position)
    {
        var limit = Vector2.Max(Vector2.Zero, image.Size / 2 * (PhotoScale - minScale));
        image.Position = Vector2.Clamp(position, -limit, limit);
    }
}
