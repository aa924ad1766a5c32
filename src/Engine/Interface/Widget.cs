using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Engine.Interface;

/// <summary>
/// A scene object with a rectangle. Its place is counted from its anchors; a size that nobody gives is that of its content.
/// </summary>
public class Widget : SceneObject
{
    /// <summary>A direction in which nobody has given a size.</summary>
    private const float Fitting = float.NaN;

    private Anchor anchor = Anchor.Center;
    private Vector2 sizeDelta = new(Fitting);
    private Rect? slot;

    /// <summary>Where it hangs in its parent. Writing it leaves the position alone.</summary>
    public Anchor Anchor
    {
        get => anchor;
        set => Change(ref anchor, value);
    }

    public Vector2 Pivot
    {
        get => anchor.Pivot;
        set => Anchor = anchor with { Pivot = value };
    }

    /// <summary>What it is larger than the rectangle between its anchors; its whole size where these are one point.</summary>
    public Vector2 SizeDelta
    {
        get => new(Delta(0), Delta(1));
        set
        {
            Change(ref sizeDelta, value);
            ContentChanged();
        }
    }

    /// <summary>Its size in units. Writing it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => slot?.Size ?? SizeDelta + Between;
        set => SizeDelta = value - Between;
    }

    public float Width
    {
        get => slot?.Width ?? Delta(0) + Between.X;
        set => SizeDelta = sizeDelta with { X = value - Between.X };
    }

    public float Height
    {
        get => Size.Y;
        set => SizeDelta = sizeDelta with { Y = value - Between.Y };
    }

    /// <summary>Its own rectangle, in local units.</summary>
    public Rect Area => Rect.Of(Size);

    /// <summary>Pointers hit its rectangle, or its <see cref="HitShape"/>. Without this they pass through to what lies below.</summary>
    public bool TakesHits { get; set; }

    /// <summary>The touchable part where it is not the whole rectangle, in local units.</summary>
    public Func<Vector2, bool>? HitShape { get; set; }

    /// <summary>False: neither it nor anything in it is hit.</summary>
    public bool BlocksInput { get; set; } = true;

    /// <summary>False: all widgets in it look and behave disabled.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Children are neither seen nor hit outside its rectangle.</summary>
    public bool Clips { get; set; }

    protected internal override Vector2 Extent => Size;

    protected internal override Rect? Clip => Clips ? Area : null;

    private Vector2 Between => ParentExtent * (anchor.Max - anchor.Min);

    private Vector2 ParentExtent => Parent?.Extent ?? Vector2.Zero;

    /// <summary>Says that the widest and highest of its content have changed.</summary>
    protected void ContentChanged()
    {
        Invalidate();
        (Parent as Widget)?.ChildChanged();
    }

    /// <summary>How wide it would like to be.</summary>
    protected internal virtual float MeasureWidth() => 0;

    /// <summary>How high it would like to be at this width.</summary>
    protected internal virtual float MeasureHeight(float width) => 0;

    protected override Matrix3x2 Local()
    {
        var size = Size;
        var turned = Matrix3x2.CreateTranslation(-size * anchor.Pivot) * Matrix3x2.CreateScale(Scale)
            * Matrix3x2.CreateRotation(Rotation * (MathF.PI / 180));
        turned.Translation += slot is { } given
            ? new Vector2(given.X, given.Y) + size * anchor.Pivot
            : ParentExtent * Vector2.Lerp(anchor.Min, anchor.Max, anchor.Pivot) + Position;
        return turned;
    }

    /// <summary>A layout gives it this rectangle of the parent; null hands it back to its anchors.</summary>
    internal void Arrange(Rect? rectangle) => Change(ref slot, rectangle);

    private float Delta(int axis)
    {
        if (!float.IsNaN(sizeDelta[axis]))
            return sizeDelta[axis];
        if (anchor.Min[axis] != anchor.Max[axis])
            return 0;
        return axis == 0 ? MeasureWidth() : MeasureHeight(Width);
    }
}
