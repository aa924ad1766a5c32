namespace Tarrowind.Engine.Interface;

/// <summary>
/// Lets a scroll view come to rest only where a page begins: <c>Components = [new Pager()]</c>. A flick turns one page, and so
/// does a notch of the wheel.
/// </summary>
/// <param name="pageLength">The width or height of a page; as large as the view if none is given.</param>
public sealed class Pager(float? pageLength = null) : Component, IDragged, IWheeled, ILateUpdate
{
    /// <summary>Units a second from which on a drag is a flick.</summary>
    private const float FlickSpeed = 100;

    private PointerEvent? finger;
    private float turned;

    /// <summary>Another page is in front, or on its way there.</summary>
    public event Action<int>? Changed;

    public int Page { get; private set; }

    private ScrollView View => (ScrollView)Object;

    private int Axis => View.Horizontal ? 0 : 1;

    private float PageLength => pageLength ?? View.Size[Axis];

    /// <summary>How far the content can be moved; below 0 where it moves left or down.</summary>
    private float Way
    {
        get
        {
            var (least, most) = View.Limits();
            return least[Axis] + most[Axis];
        }
    }

    /// <summary>How far it has been moved.</summary>
    private float Moved => View.Offset[Axis] * MathF.Sign(Way);

    private int Nearest
    {
        get
        {
            var page = (int)(Moved / PageLength);
            return Moved - StartOf(page) < StartOf(page + 1) - Moved ? page : page + 1;
        }
    }

    public void GoTo(int page, bool smoothly = true)
    {
        // The last page may be shorter than the others. A rounding error must not count as a page.
        page = Math.Clamp(page, 0, (int)MathF.Ceiling(MathF.Abs(Way) / PageLength - 0.01f));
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

        if (page == Page)
            return;
        Page = page;
        Changed?.Invoke(page);
    }

    bool IDragged.Touched(PointerEvent pointer)
    {
        finger = pointer;
        return false;
    }

    bool IDragged.Follows(Vector2 pull) => false;

    void IDragged.DragEnded(PointerEvent pointer)
    {
        var speed = View.Velocity[Axis] * MathF.Sign(Way);
        var place = Moved / PageLength;
        GoTo(speed > FlickSpeed ? (int)MathF.Ceiling(place) : speed < -FlickSpeed ? (int)MathF.Floor(place) : Nearest);
    }

    bool IWheeled.Wheeled(Vector2 notches, PointerEvent pointer)
    {
        // Touchpads send many small parts of a notch.
        turned += notches.X - notches.Y;
        var pages = Math.Clamp((int)turned, -1, 1);
        if (pages != 0)
            turned = 0;
        GoTo(Page + pages);
        return true;
    }

    void ILateUpdate.LateUpdate()
    {
        // The view was stopped between two pages, or moved from outside.
        if (finger is not { IsDown: true } && !View.IsGliding && View.Velocity == Vector2.Zero && StartOf(Nearest) != Moved)
            GoTo(Nearest);
    }

    /// <summary>The last page ends where the content does.</summary>
    private float StartOf(int page) => MathF.Min(page * PageLength, MathF.Abs(Way));
}
