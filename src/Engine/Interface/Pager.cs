namespace Tarrowind.Engine.Interface;

/// <summary>
/// Makes a scroll view snap to pages: <c>Components = [new Pager()]</c>. By default, a flick or a notch of the wheel turns one
/// page.
/// </summary>
/// <param name="pageLength">The width or height of a page; by default, that of the view.</param>
public sealed class Pager(float? pageLength = null) : Component, IDragHandler, IWheelHandler, ILateUpdate
{
    /// <summary>Units per second from which a drag counts as a flick.</summary>
    private const float FlickSpeed = 100;

    /// <summary>
    /// Notches of the wheel less than this far apart belong to one spin. With <see cref="RunsOn"/>, the first notch of a spin
    /// turns one page, the second two, and so on up to <see cref="LongestStride"/>.
    /// </summary>
    private const float SpinSeconds = 0.08f;

    private const int LongestStride = 4;

    private PointerEvent? finger;
    private float turned;
    private int stride;
    private double lastNotch = double.NegativeInfinity;
    private int? lockedPage;
    private float dragStart;
    private bool isTurning;

    /// <summary>Raised when another page is in front, or on its way there.</summary>
    public event Action<int>? Changed;

    /// <summary>Raised when the view comes to rest after moving smoothly to a page.</summary>
    public event Action<int>? OnEndMove;

    /// <summary>Counted from 0.</summary>
    public int Page { get; private set; }

    /// <summary>Added to the page number that events report, for pages that aren't counted from 0.</summary>
    public int IndexOffset { get; init; }

    /// <summary>
    /// A slow drag over more than this distance turns a page, like a flick. At 0, slow drags end at the nearest page.
    /// </summary>
    public float MinDistanceToNextItem { get; init; }

    /// <summary>For many small pages: a flick runs on as in any scroll view, and spinning the wheel skips pages.</summary>
    public bool RunsOn { get; init; }

    private ScrollView View => (ScrollView)Object;

    private int Axis => View.Horizontal ? 0 : 1;

    private float PageLength => pageLength ?? View.Size[Axis];

    /// <summary>How far the content can be moved; negative if it moves left or down.</summary>
    private float Way
    {
        get
        {
            var (least, most) = View.Limits();
            return least[Axis] + most[Axis];
        }
    }

    /// <summary>How far the content has been moved.</summary>
    private float Moved => View.Offset[Axis] * MathF.Sign(Way);

    /// <summary>Index of the last page, which may be shorter than others. A rounding error must not count as a page.</summary>
    private int LastPage => (int)MathF.Ceiling(MathF.Abs(Way) / PageLength - 0.01f);

    /// <summary>The page that the view returns to when it is let go.</summary>
    private int Nearest
    {
        get
        {
            if (lockedPage is { } locked)
                return locked;
            var page = (int)(Moved / PageLength);
            return Moved - StartOf(page) < StartOf(page + 1) - Moved ? page : page + 1;
        }
    }

    public void GoTo(int page, bool smoothly = true)
    {
        page = Math.Clamp(lockedPage ?? page, 0, LastPage);
        isTurning = smoothly;
        var offset = View.Offset;
        offset[Axis] = StartOf(page) * MathF.Sign(Way);
        if (smoothly)
        {
            View.GlideTo(offset);
        }
        else
        {
            View.Stop();
            View.Offset = offset;
        }

        TurnTo(page);
    }

    /// <summary>Makes the view return to this page whatever the player does.</summary>
    /// <param name="force">Jumps there instead of gliding.</param>
    public void LockOnIndex(int index, bool force)
    {
        lockedPage = index;
        GoTo(index, smoothly: !force);
    }

    public void Unlock() => lockedPage = null;

    bool IDragHandler.Touched(PointerEvent pointer)
    {
        finger = pointer;
        return false;
    }

    bool IDragHandler.Follows(Vector2 pull) => false;

    void IDragHandler.DragBegan(PointerEvent pointer) => dragStart = Moved;

    void IDragHandler.DragEnded(PointerEvent pointer)
    {
        var speed = View.Velocity[Axis] * MathF.Sign(Way);
        if (RunsOn && MathF.Abs(speed) > FlickSpeed)
            return;

        var place = Moved / PageLength;
        var way = Moved - dragStart;
        var isFar = MinDistanceToNextItem > 0 && MathF.Abs(way) > MinDistanceToNextItem;
        var turn = MathF.Abs(speed) > FlickSpeed ? MathF.Sign(speed) : isFar ? MathF.Sign(way) : 0;
        GoTo(turn > 0 ? (int)MathF.Ceiling(place) : turn < 0 ? (int)MathF.Floor(place) : Nearest);
    }

    bool IWheelHandler.Wheeled(Vector2 notches, PointerEvent pointer)
    {
        // Touchpads send small fractions of a notch.
        turned += notches.X - notches.Y;
        var pages = Math.Clamp((int)turned, -1, 1);
        if (pages != 0)
        {
            var now = Stage.Clock.RealNow;
            stride = RunsOn && now - lastNotch < SpinSeconds ? Math.Min(stride + 1, LongestStride) : 1;
            turned = 0;
            lastNotch = now;
        }

        GoTo(Page + pages * stride);
        return true;
    }

    void ILateUpdate.LateUpdate()
    {
        if (View.IsGliding)
            return;

        // The view was stopped between two pages, has nearly come to rest there, or was moved by other code.
        var isResting = RunsOn ? View.Velocity.Length() < FlickSpeed : View.Velocity == Vector2.Zero;
        if (finger is not { IsDown: true } && isResting && StartOf(Nearest) != Moved)
            GoTo(Nearest);
        else if (RunsOn)
            TurnTo(Math.Clamp(Nearest, 0, LastPage));

        if (!isTurning || Moved != StartOf(Page))
            return;
        isTurning = false;
        OnEndMove?.Invoke(Page + IndexOffset);
    }

    private void TurnTo(int page)
    {
        if (page == Page)
            return;
        Page = page;
        Changed?.Invoke(page + IndexOffset);
    }

    /// <summary>Where a page begins. The last one may begin early, to end where the content does.</summary>
    private float StartOf(int page) => MathF.Min(page * PageLength, MathF.Abs(Way));
}
