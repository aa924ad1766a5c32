namespace Tarrowind.Engine.Interface;

/// <summary>Places its children from left to right.</summary>
public class Row() : Lineup(0);

/// <summary>Places its children from top to bottom.</summary>
public class Column() : Lineup(1);

/// <summary>
/// Places its children one after another at their preferred sizes, and fits around them unless it has a size of its own. Spare
/// room goes to the flexible children. If there is too little room, children shrink as far as they can.
/// </summary>
public abstract class Lineup : Widget
{
    /// <summary>Allows for rounding errors: a text that is a hair too narrow would wrap.</summary>
    private const float Tolerance = 0.01f;

    /// <summary>The axis on which the children follow each other: 0 to the right, 1 downwards.</summary>
    private readonly int along;

    private float spacing;
    private Insets padding;
    private Sprite? backdrop;
    private Align align = Align.Center;
    private bool expandWidth, expandHeight;

    private bool isStale = true;
    private Vector2 arrangedFor;

    private protected Lineup(int along) => this.along = along;

    /// <summary>Space between two children.</summary>
    public float Spacing
    {
        get => spacing;
        set => ChangeLayout(ref spacing, value);
    }

    /// <summary>Space between the edges and the children.</summary>
    public Insets Padding
    {
        get => padding;
        set => ChangeLayout(ref padding, value);
    }

    /// <summary>Where the children go if there is room to spare.</summary>
    public Align Align
    {
        get => align;
        set => ChangeLayout(ref align, value);
    }

    /// <summary>All children are flexible in width.</summary>
    public bool ExpandWidth
    {
        get => expandWidth;
        set => ChangeLayout(ref expandWidth, value);
    }

    /// <summary>All children are flexible in height.</summary>
    public bool ExpandHeight
    {
        get => expandHeight;
        set => ChangeLayout(ref expandHeight, value);
    }

    /// <summary>
    /// A frame or plate stretched behind the children. A widget without a size of its own is at least as large as this picture.
    /// </summary>
    public SpriteId Background
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            backdrop = null;
            ContentChanged();
        }
    }

    private Sprite? Backdrop => backdrop ??= StageOrNone?.Library.Art.Find(Background);

    private Vector2 Edges => new(padding.Left + padding.Right, padding.Top + padding.Bottom);

    protected internal override float MeasureWidth() => MathF.Max(Sum(0, 0).Preferred + Edges.X, Backdrop?.Size.X ?? 0);

    protected internal override float MeasureHeight(float width) =>
        MathF.Max(Sum(1, width - Edges.X).Preferred + Edges.Y, Backdrop?.Size.Y ?? 0);

    protected internal override float MeasureLeastWidth() => MathF.Max(Sum(0, 0).Least + Edges.X, Backdrop?.Size.X ?? 0);

    protected internal override float MeasureLeastHeight(float width) =>
        MathF.Max(Sum(1, width - Edges.X).Least + Edges.Y, Backdrop?.Size.Y ?? 0);

    protected internal override void Draw(Painter painter)
    {
        if (Backdrop is { } picture)
            painter.Sprite(picture, Area, Color.White);
    }

    protected override void ChildChanged()
    {
        isStale = true;
        Invalidate();
        base.ChildChanged();
    }

    protected internal override void Settle() => Arrange();

    /// <summary>Positions the children, if anything has changed since the last time.</summary>
    internal void Arrange()
    {
        var size = Size;
        if (!isStale && size == arrangedFor)
            return;

        isStale = false;
        arrangedFor = size;
        var inner = size - Edges;
        var lengths = Share.Of(inner[along], Sum(along, inner.X));
        var widths = along == 0 ? lengths : default;
        var next = lengths.Left * (along == 0 ? align.X : 1 - align.Y);
        for (var i = 0; i < Children.Count; i++)
        {
            if (Member(i) is not { } child)
                continue;
            var width = WidthOf(child, inner.X, widths);
            var height = along == 1 ? lengths.For(HeightNeed(child, width)) : Across(HeightNeed(child, width), inner.Y);
            child.PutInto(along == 0
                ? new Rect(padding.Left + next, padding.Bottom + (inner.Y - height) * align.Y, width, height)
                : new Rect(padding.Left + (inner.X - width) * align.X, size.Y - padding.Top - next - height, width, height));
            next += spacing + (along == 0 ? width : height);
        }
    }

    /// <summary>The room that all children need together: their sum along the line, the largest one across it.</summary>
    private Need Sum(int axis, float innerWidth)
    {
        var widths = axis == 1 && along == 0 ? Share.Of(innerWidth, Sum(0, 0)) : default;
        var sum = default(Need);
        var gap = 0f;
        for (var i = 0; i < Children.Count; i++)
        {
            if (Member(i) is not { } child)
                continue;
            var need = axis == 0 ? WidthNeed(child) : HeightNeed(child, WidthOf(child, innerWidth, widths));
            sum = axis != along
                ? new Need(MathF.Max(sum.Least, need.Least), MathF.Max(sum.Preferred, need.Preferred), 0)
                : new Need(sum.Least + need.Least + gap, sum.Preferred + need.Preferred + gap, sum.Flexible + need.Flexible);
            gap = spacing;
        }

        return sum;
    }

    private Widget? Member(int index) => Children[index] is Widget { Active: true, Floating: false } child ? child : null;

    private float WidthOf(Widget child, float innerWidth, Share widths) =>
        along == 0 ? widths.For(WidthNeed(child)) : Across(WidthNeed(child), innerWidth);

    private Need WidthNeed(Widget child) =>
        new(child.LeastWidth, child.PreferredWidth, expandWidth ? MathF.Max(1, child.FlexibleWidth) : child.FlexibleWidth);

    private Need HeightNeed(Widget child, float width) => new(child.LeastHeight(width), child.PreferredHeight(width),
        expandHeight ? MathF.Max(1, child.FlexibleHeight) : child.FlexibleHeight);

    private static float Across(Need need, float room) =>
        MathF.Max(need.Least, need.Flexible > 0 || need.Preferred > room + Tolerance ? room : need.Preferred);

    private void ChangeLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ChildChanged();
    }

    private readonly record struct Need(float Least, float Preferred, float Flexible);

    /// <summary>How the room along the line is shared out.</summary>
    /// <param name="Part">From 0, where every child gets its minimum, to 1, where it gets its preferred size.</param>
    /// <param name="Extra">Extra length that a flexible child gets for each point of its flexibility.</param>
    /// <param name="Left">The room that no child takes.</param>
    private readonly record struct Share(float Part, float Extra, float Left)
    {
        public static Share Of(float room, Need all)
        {
            if (room < all.Preferred - Tolerance)
                return new Share(Math.Clamp((room - all.Least) / (all.Preferred - all.Least), 0, 1), 0, 0);
            var rest = MathF.Max(0, room - all.Preferred);
            return all.Flexible > 0 ? new Share(1, rest / all.Flexible, 0) : new Share(1, 0, rest);
        }

        public float For(Need need) => float.Lerp(need.Least, need.Preferred, Part) + need.Flexible * Extra;
    }
}
