namespace Tarrowind.Engine.Interface;

/// <summary>
/// A scene object with a rectangle. It is placed relative to its anchors, or by a <see cref="Row"/> or <see cref="Column"/>.
/// Without a given size, it fits its content. Sizes and positions are up to date right after a change, even before the next
/// frame.
/// </summary>
public partial class Widget : SceneObject
{
    private Anchor anchor = Anchor.Center;
    private Rect slot;

    /// <summary>How it is placed in its parent. Setting it leaves Position unchanged.</summary>
    public Anchor Anchor
    {
        get => anchor;
        set => ChangePlacement(ref anchor, value);
    }

    public Vector2 Pivot
    {
        get => anchor.Pivot;
        set => Anchor = anchor with { Pivot = value };
    }

    /// <summary>Its size in units. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            if (Lineup is not { } lineup)
                return SizeIn(ParentExtent);
            lineup.Arrange();
            return slot.Size;
        }
        set => SizeDelta = value - Between;
    }

    public float Width
    {
        get => Size.X;
        set => SizeDelta = given with { X = value - Between.X };
    }

    public float Height
    {
        get => Size.Y;
        set => SizeDelta = given with { Y = value - Between.Y };
    }

    /// <summary>How much larger it is than the rectangle between its anchors; its whole size if they are one point.</summary>
    public Vector2 SizeDelta
    {
        get => Size - Between;
        set => ChangePlacement(ref given, value);
    }

    /// <summary>
    /// How far its edges are inside the rectangle between its anchors. Setting it changes SizeDelta and Position.
    /// </summary>
    public Insets Margins
    {
        get
        {
            var corner = Position - SizeDelta * anchor.Pivot;
            var opposite = corner + SizeDelta;
            return new Insets(corner.X, -opposite.Y, -opposite.X, corner.Y);
        }
        set
        {
            SizeDelta = -new Vector2(value.Left + value.Right, value.Top + value.Bottom);
            Position = new Vector2(value.Left, value.Bottom) + given * anchor.Pivot;
        }
    }

    /// <summary>Its own rectangle, in local units.</summary>
    public Rect Area => Rect.Of(Size);

    /// <summary>
    /// Whether pointers hit its rectangle, or its <see cref="HitShape"/>. If not, they reach what is behind it.
    /// </summary>
    public bool IsHitTarget { get; set; }

    /// <summary>Whether a point, in local units, can be hit; null if the whole rectangle can.</summary>
    public Func<Vector2, bool>? HitShape { get; set; }

    /// <summary>A press in it doesn't take the focus from anything, so the player can go on typing.</summary>
    public bool LeavesFocus { get; set; }

    /// <summary>False: neither it nor anything in it is hit.</summary>
    public bool IsHitTestVisible { get; set; } = true;

    /// <summary>False: all controls in it look and behave disabled. They still block what is behind them.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether it and all its parents are <see cref="Interactable"/>.</summary>
    public bool IsInteractable
    {
        get
        {
            for (SceneObject? at = this; at != null; at = at.Parent)
                if (at is Widget { Interactable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Children are neither seen nor hit outside its rectangle.</summary>
    public bool Clips { get; set; }

    protected internal override Vector2 Extent => Size;

    protected internal override Rect? Clip => Clips ? Area : null;

    /// <summary>The row or column that places it.</summary>
    private Lineup? Lineup => floating ? null : Parent as Lineup;

    private Vector2 ParentExtent => Parent?.Extent ?? Vector2.Zero;

    private Vector2 Between => Lineup != null ? Vector2.Zero : ParentExtent * (anchor.Max - anchor.Min);

    /// <summary>Its size if its anchors place it in a parent of this size.</summary>
    protected virtual Vector2 SizeIn(Vector2 parent)
    {
        var between = parent * (anchor.Max - anchor.Min);
        var width = IsStretched(0) ? between.X + Margin(0) : PreferredWidth;
        return new Vector2(width, IsStretched(1) ? between.Y + Margin(1) : PreferredHeight(width));
    }

    protected override Matrix3x2 Local()
    {
        var size = Size;
        var turned = Matrix3x2.CreateTranslation(-size * anchor.Pivot) * Matrix3x2.CreateScale(Scale)
            * Matrix3x2.CreateRotation(Rotation * (MathF.PI / 180));
        turned.Translation += Position + (Lineup != null
            ? new Vector2(slot.X, slot.Y) + size * anchor.Pivot
            : ParentExtent * Vector2.Lerp(anchor.Min, anchor.Max, anchor.Pivot));
        return turned;
    }

    /// <summary>Called by the row or column that places it.</summary>
    internal void PutInto(in Rect rectangle) => Change(ref slot, rectangle);
}
