using System.Numerics;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Objects;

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

    private float Place => View.Offset[Axis] * MathF.Sign(Way) / PageLength;

    public void GoTo(int page, bool smoothly = true)
    {
        page = Math.Clamp(page, 0, (int)MathF.Round(MathF.Abs(Way) / PageLength));
        var offset = View.Offset;
        offset[Axis] = page * PageLength * MathF.Sign(Way);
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
        GoTo((int)(speed > FlickSpeed ? MathF.Ceiling(Place) : speed < -FlickSpeed ? MathF.Floor(Place) : MathF.Round(Place)));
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
        // Somebody has stopped it between two pages, or moved it to another one.
        if (finger is not { IsDown: true } && !View.IsGliding && View.Velocity == Vector2.Zero && MathF.Round(Place) != Place)
            GoTo((int)MathF.Round(Place));
    }
}
