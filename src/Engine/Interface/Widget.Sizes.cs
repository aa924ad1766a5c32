namespace Tarrowind.Engine.Interface;

/// <summary>The widget's minimum, preferred and flexible sizes, which its parent's layout reads.</summary>
public partial class Widget
{
    /// <summary>Marks a size that is not given, or not measured yet.</summary>
    private const float Unknown = float.NaN;

    private Vector2 given = new(Unknown), least = new(Unknown), flexible;
    private bool floating;
    private float contentWidth = Unknown, contentHeight = Unknown, contentHeightIsFor;

    /// <summary>Little content or a crowded row can't make it narrower than this.</summary>
    public float MinWidth
    {
        get => OrZero(least.X);
        set => ChangePlacement(ref least, least with { X = value });
    }

    /// <summary>Little content or a crowded column can't make it shorter than this.</summary>
    public float MinHeight
    {
        get => OrZero(least.Y);
        set => ChangePlacement(ref least, least with { Y = value });
    }

    /// <summary>Its share of the spare width in a row. In a column, anything above 0 takes the whole width.</summary>
    public float FlexibleWidth
    {
        get => flexible.X;
        set => ChangePlacement(ref flexible, flexible with { X = value });
    }

    /// <summary>Its share of the spare height in a column. In a row, anything above 0 takes the whole height.</summary>
    public float FlexibleHeight
    {
        get => flexible.Y;
        set => ChangePlacement(ref flexible, flexible with { Y = value });
    }

    /// <summary>Placed by its anchors even in a row or column. Parents make no room for it.</summary>
    public bool Floating
    {
        get => floating;
        set => ChangePlacement(ref floating, value);
    }

    /// <summary>The width that was given to it, or that of its content.</summary>
    internal float PreferredWidth => float.IsNaN(given.X) ? ContentWidth : given.X;

    internal float LeastWidth => float.IsNaN(least.X) && !float.IsNaN(given.X) ? given.X : LeastContentWidth;

    private float LeastContentWidth => float.IsNaN(least.X) ? MeasureLeastWidth() : least.X;

    private float ContentWidth
    {
        get
        {
            if (float.IsNaN(contentWidth))
                contentWidth = MathF.Max(MeasureWidth(), OrZero(least.X));
            return contentWidth;
        }
    }

    /// <summary>Call this when a new text, picture or child may have changed the size of the content.</summary>
    protected void ContentChanged()
    {
        contentWidth = contentHeight = Unknown;
        if (!FollowsContent(0) && !FollowsContent(1))
            return;
        Invalidate();
        (Parent as Widget)?.ChildChanged();
    }

    /// <summary>The width of its content, by default that of the widest child.</summary>
    protected internal virtual float MeasureWidth() => Widest(least: false);

    /// <summary>The height of its content when it is this wide.</summary>
    protected internal virtual float MeasureHeight(float width) => Highest(width, least: false);

    /// <summary>
    /// How narrow a crowded row may make its content. Texts can be cut or wrapped, and scroll views scroll; most other things
    /// keep their size.
    /// </summary>
    protected internal virtual float MeasureLeastWidth() => Children.Count == 0 ? ContentWidth : Widest(least: true);

    protected internal virtual float MeasureLeastHeight(float width) =>
        Children.Count == 0 ? ContentHeight(width) : Highest(width, least: true);

    protected override void ChildChanged() => ContentChanged();

    internal float PreferredHeight(float width) => float.IsNaN(given.Y) ? ContentHeight(width) : given.Y;

    internal float LeastHeight(float width) =>
        float.IsNaN(least.Y) && !float.IsNaN(given.Y) ? given.Y : LeastContentHeight(width);

    internal override void Enter(Stage? newStage)
    {
        // Texts and pictures have no size before they are on a stage.
        contentWidth = contentHeight = Unknown;
        base.Enter(newStage);
    }

    private float LeastContentHeight(float width) => float.IsNaN(least.Y) ? MeasureLeastHeight(width) : least.Y;

    private float Widest(bool least)
    {
        var widest = 0f;
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Widget { Active: true, floating: false } child)
                continue;
            var between = child.anchor.Max.X - child.anchor.Min.X;
            widest = MathF.Max(widest, child.IsStretched(0)
                ? ((least ? child.LeastContentWidth : child.ContentWidth) - child.Margin(0)) / between
                : least ? child.LeastWidth : child.PreferredWidth);
        }

        return widest;
    }

    private float Highest(float width, bool least)
    {
        var highest = 0f;
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Widget { Active: true, floating: false } child)
                continue;
            var between = child.anchor.Max - child.anchor.Min;
            var inner = child.IsStretched(0) ? width * between.X + child.Margin(0) : child.PreferredWidth;
            highest = MathF.Max(highest, child.IsStretched(1)
                ? ((least ? child.LeastContentHeight(inner) : child.ContentHeight(inner)) - child.Margin(1)) / between.Y
                : least ? child.LeastHeight(inner) : child.PreferredHeight(inner));
        }

        return highest;
    }

    private float ContentHeight(float width)
    {
        if (float.IsNaN(contentHeight) || contentHeightIsFor != width)
        {
            contentHeight = MathF.Max(MeasureHeight(width), OrZero(least.Y));
            contentHeightIsFor = width;
        }

        return contentHeight;
    }

    private void ChangePlacement<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        contentWidth = contentHeight = Unknown;
        Invalidate();
        (Parent as Widget)?.ChildChanged();
    }

    private bool IsStretched(int axis) => anchor.Min[axis] != anchor.Max[axis];

    /// <summary>How much larger a stretched widget is than the rectangle between its anchors.</summary>
    private float Margin(int axis) => OrZero(given[axis]);

    private bool FollowsContent(int axis) => float.IsNaN(given[axis]) || Lineup == null && IsStretched(axis);

    private static float OrZero(float value) => float.IsNaN(value) ? 0 : value;
}
