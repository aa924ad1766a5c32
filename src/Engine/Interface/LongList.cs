namespace Tarrowind.Engine.Interface;

/// <summary>The direction in which a list's items follow each other.</summary>
public enum ListDirection
{
    Down,
    Right,

    /// <summary>The first item is at the bottom, like the newest message of a chat.</summary>
    Up,
}

/// <summary>
/// A scroll view for any number of items. It has widgets only for those in sight, and reuses them for others as the player
/// scrolls. Items may be of several kinds and sizes; they are measured when they are first shown.
/// </summary>
public sealed partial class LongList : ScrollView
{
    private readonly Func<int, ItemKind> kindOf;
    private readonly List<(ItemKind Kind, Widget Widget)> shown = [], spare = [];

    /// <summary>The length of each item; <see cref="float.NaN"/> until the item is first shown.</summary>
    private readonly List<float> lengths = [];

    private double knownLength;
    private int knownCount;

    /// <summary>The length assumed for unmeasured items: a guess at first, then the first item's measured length.</summary>
    private float typicalLength = 48;

    /// <summary>The first item that is shown, and its distance from the start of the list.</summary>
    private int first;
    private double firstAt;

    /// <summary>Items before this index keep their widgets even past the view's end: see <see cref="ForceAddNext"/>.</summary>
    private int readyEnd;

    private float scrolled, spacing;
    private Insets padding;

    /// <summary>The item that the list is gliding to, or will jump to when it is next laid out.</summary>
    private int? glideGoal, jumpGoal;

    /// <summary>When visible items were last replaced by others.</summary>
    private double replacedAt = double.NegativeInfinity;

    /// <param name="kindOf">Returns the kind of the item at this index.</param>
    /// <param name="direction">Direction from the first item to the last.</param>
    public LongList(Func<int, ItemKind> kindOf, ListDirection direction = ListDirection.Down)
    {
        this.kindOf = kindOf;
        Direction = direction;
        Horizontal = direction == ListDirection.Right;
        Vertical = direction != ListDirection.Right;
        Content = new Items(this) { Anchor = Anchor.Fill with { Pivot = ItemAnchor.Pivot } };
    }

    public LongList(ItemKind kind, ListDirection direction = ListDirection.Down) : this(_ => kind, direction) { }

    public ListDirection Direction { get; }

    /// <summary>Number of items. Setting it adds or removes them at the end.</summary>
    public int Count
    {
        get => lengths.Count;
        set
        {
            if (value > Count)
                Insert(Count, value - Count);
            else
                Remove(value, Count - value);
        }
    }

    /// <summary>Space between two items.</summary>
    public float Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            HideFrom(0);
            Invalidate();
        }
    }

    /// <summary>Space between the items and the edges, for the items' shadows for instance.</summary>
    public Insets Padding
    {
        get => padding;
        set
        {
            firstAt -= Edges.Start;
            padding = value;
            firstAt += Edges.Start;
            Content.Margins = Axis == 1 ? value with { Top = 0, Bottom = 0 } : value with { Left = 0, Right = 0 };
            Invalidate();
        }
    }

    /// <summary>Distance scrolled from the start of the list.</summary>
    public float Scrolled
    {
        get => scrolled;
        set
        {
            if (scrolled != value)
                readyEnd = 0;
            Change(ref scrolled, value);
        }
    }

    public override Vector2 Offset
    {
        get => Along(scrolled * Sign);
        set => Scrolled = value[Axis] * Sign;
    }

    public override Vector2 ContentSize => Along((float)Length);

    private int Axis => Direction == ListDirection.Right ? 0 : 1;

    /// <summary>The direction in which the content moves when scrolling forwards: 1 is up, -1 is down or left.</summary>
    private int Sign => Direction == ListDirection.Down ? 1 : -1;

    private Anchor ItemAnchor => Direction switch
    {
        ListDirection.Down => Anchor.FillTop,
        ListDirection.Right => Anchor.FillLeft,
        _ => Anchor.FillBottom,
    };

    private (float Start, float End) Edges => Direction switch
    {
        ListDirection.Down => (padding.Top, padding.Bottom),
        ListDirection.Right => (padding.Left, padding.Right),
        _ => (padding.Bottom, padding.Top),
    };

    private double Length => Edges.Start + knownLength + (Count - knownCount) * (double)typicalLength
        + Math.Max(0, Count - 1) * (double)spacing + Edges.End;

    /// <summary>
    /// Adds items before the one at this index. What is in sight doesn't move, unless the new ones go in between.
    /// </summary>
    public void Insert(int index, int count = 1)
    {
        lengths.InsertRange(index, Enumerable.Repeat(float.NaN, count));
        if (index < first || index == first && shown.Count > 0)
            Shift(count, count * (double)(typicalLength + spacing));
        else
            HideFrom(index - first);
        Invalidate();
    }

    /// <summary>Removes items. What is in sight doesn't move, unless some of it is removed.</summary>
    public void Remove(int index, int count = 1)
    {
        var itemsBefore = 0;
        var lengthBefore = 0.0;
        for (var i = index; i < index + count; i++)
        {
            if (i < first)
            {
                itemsBefore++;
                lengthBefore += Pitch(i);
            }

            if (!float.IsNaN(lengths[i]))
            {
                knownCount--;
                knownLength -= lengths[i];
            }
        }

        lengths.RemoveRange(index, count);
        if (index + count > first)
            HideFrom(Math.Max(0, index - first));
        Shift(-itemsBefore, -lengthBefore);
        if (Count == 0)
            BeginAnew();
        Invalidate();
    }

    /// <summary>
    /// Updates the items in sight after their data or order has changed. If items can move, their <see cref="ItemKind"/> needs
    /// <c>isShowing</c>, so that a press on a moved item is cancelled.
    /// </summary>
    public void Refresh()
    {
        for (var i = 0; i < shown.Count; i++)
        {
            var (kind, widget) = shown[i];
            if (KindOf(first + i) != kind || !kind.IsShowing(widget, first + i))
            {
                HideFrom(i);
                break;
            }

            Bind(i);
        }

        Invalidate();
    }

    /// <summary>
    /// Prepares the next item after the last visible one, for an animation that brings it in. It stays ready until the list is
    /// scrolled.
    /// </summary>
    /// <returns>False if there are no more items.</returns>
    public bool ForceAddNext()
    {
        var next = first + shown.Count;
        if (next >= Count)
            return false;
        Show(next, shown.Count);
        readyEnd = next + 1;
        return true;
    }

    /// <summary>
    /// Takes back the widget of an item that an animation has moved away, to reuse it. Leaves a gap until the item comes into
    /// sight again. Does nothing if the list already has the widget back.
    /// </summary>
    public void ForceReturnItem(Widget item)
    {
        var place = shown.FindIndex(other => other.Widget == item);
        if (place < 0 || shown[place].Kind == blank)
            return;
        var gap = TakeSpare(blank) ?? Make(blank);
        if (Axis == 0)
            gap.Width = item.Width;
        else
            gap.Height = item.Height;
        gap.Active = true;
        Hide(place);
        shown.Insert(place, (blank, gap));
    }

    /// <summary>Scrolls the item to the start of the view, or as close to it as the end of the list allows.</summary>
    /// <param name="index">Nothing happens when there is no such item.</param>
    public void GoTo(int index, bool smoothly = false)
    {
        if (index < 0 || index >= Count)
            return;
        Stop();
        jumpGoal = smoothly ? null : index;
        glideGoal = smoothly ? index : null;
        if (smoothly)
            GlideTo(OffsetOf(index));
        Invalidate();
    }

    public override void GlideToStart() => GoTo(0, smoothly: true);

    /// <summary>
    /// Distance from the start of the first item to that of this one; an estimate if some in between were never shown.
    /// </summary>
    public float StartOf(int index)
    {
        var start = 0.0;
        for (var i = 0; i < index; i++)
            start += Pitch(i);
        return (float)start;
    }

    public override void LateUpdate()
    {
        // The distance changes as items on the way are measured.
        if (!IsGliding)
            glideGoal = null;
        else if (glideGoal is { } goal)
            GlideTo(OffsetOf(goal));
        base.LateUpdate();
    }

    /// <summary>Asks for no room of its own, as there may be any number of items.</summary>
    protected internal override float MeasureWidth() => 0;

    protected internal override float MeasureHeight(float width) => 0;

    protected internal override (Vector2 Least, Vector2 Most) Limits()
    {
        var end = Along((float)Math.Max(0, Length - Size[Axis]) * Sign);
        return (Vector2.Min(end, Vector2.Zero), Vector2.Max(end, Vector2.Zero));
    }

    /// <summary>Scrolls back to the start: whatever is added to an emptied list is new.</summary>
    private void BeginAnew()
    {
        Stop();
        Scrolled = 0;
        glideGoal = null;
        jumpGoal = null;
    }
}
