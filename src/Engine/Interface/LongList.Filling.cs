namespace Tarrowind.Engine.Interface;

/// <summary>Keeps widgets for the items in sight, and measures the items' lengths.</summary>
public sealed partial class LongList
{
    /// <summary>
    /// Items up to this many units outside the view are ready too, so that Tab and the arrow keys find the next one.
    /// </summary>
    private const float Beyond = 1;

    private static readonly ItemKind blank =
        new ItemKind<Widget>(static () => new Widget { Size = new Vector2(48) }, static (_, _) => { });

    protected internal override void Settle()
    {
        if (jumpGoal is not { } goal)
        {
            Fill();
            return;
        }

        // Items that come into sight may differ from their estimated size, which moves the goal: try again.
        jumpGoal = null;
        for (var attempt = 0; attempt < 5; attempt++)
        {
            var offset = Inside(OffsetOf(goal));
            if (attempt > 0 && offset == Offset)
                break;
            Offset = offset;
            Fill();
        }
    }

    /// <summary>Shows the items that have come into sight, and hides those that have left it.</summary>
    private void Fill()
    {
        var guessed = typicalLength;
        var end = firstAt;
        for (var i = 0; i < shown.Count; i++)
        {
            Learn(first + i, shown[i].Widget);
            end += Pitch(first + i);
        }

        // While the list is pulled beyond an end, the items at that end stay shown.
        var from = Math.Clamp(scrolled, 0, Math.Max(0, Length - Size[Axis])) - Beyond;
        var view = Size[Axis] + Beyond * 2;
        if (shown.Count == 0 || end <= from || firstAt >= from + view)
        {
            HideFrom(0);
            Seek(from);
            end = firstAt;
        }

        while (shown.Count > 1 && firstAt + Pitch(first) <= from)
        {
            firstAt += Pitch(first++);
            Hide(0);
        }

        while (shown.Count > 1 && first + shown.Count > readyEnd && end - Pitch(first + shown.Count - 1) >= from + view)
        {
            end -= Pitch(first + shown.Count - 1);
            Hide(shown.Count - 1);
        }

        while (end < from + view && first + shown.Count < Count)
        {
            Show(first + shown.Count, shown.Count);
            end += Pitch(first + shown.Count - 1);
        }

        while (firstAt > from && first > 0)
        {
            var guess = Pitch(first - 1);
            Show(--first, 0);
            firstAt -= guess;
            // The scroll position takes up the difference, so that items in sight don't move.
            var error = Pitch(first) - guess;
            scrolled += error;
            from += error;
        }

        if (typicalLength != guessed)
            Fill();
        else
            Place();
    }

    private void Place()
    {
        var at = firstAt - ToPixels(scrolled);
        for (var i = 0; i < shown.Count; i++)
        {
            // Keeps the sideways position: an animation may have moved the widget.
            var widget = shown[i].Widget;
            var aside = widget.Position[1 - Axis];
            widget.Position = Axis == 0 ? new Vector2((float)at * -Sign, aside) : new Vector2(aside, (float)at * -Sign);
            at += Pitch(first + i);
        }
    }

    /// <summary>Finds the item at this distance from the start.</summary>
    private void Seek(double distance)
    {
        first = 0;
        firstAt = Edges.Start;
        while (first < Count - 1 && firstAt + Pitch(first) <= distance)
            firstAt += Pitch(first++);
    }

    private void Show(int index, int place)
    {
        var kind = KindOf(index);
        var widget = TakeSpare(kind) ?? Make(kind);
        shown.Insert(place, (kind, widget));
        Bind(place);
        widget.Position = Vector2.Zero;
        widget.Active = true;
        widget.SiblingIndex = place == 0 ? 0 : int.MaxValue;
        Learn(index, widget);
    }

    /// <summary>The kind of an item. If asking for it throws, the item stays blank, and the others still show.</summary>
    private ItemKind KindOf(int index)
    {
        try
        {
            return kindOf(index);
        }
        catch (Exception error)
        {
            Stage.Report(error, this);
            return blank;
        }
    }

    private void Bind(int place)
    {
        try
        {
            shown[place].Kind.Show(shown[place].Widget, first + place);
        }
        catch (Exception error)
        {
            Stage.Report(error, this);
        }
    }

    private Widget? TakeSpare(ItemKind kind)
    {
        for (var i = spare.Count - 1; i >= 0; i--)
        {
            if (spare[i].Kind != kind)
                continue;
            var widget = spare[i].Widget;
            spare.RemoveAt(i);
            return widget;
        }

        return null;
    }

    private Widget Make(ItemKind kind)
    {
        var widget = kind.Make();
        widget.Anchor = ItemAnchor;
        widget.Active = false;
        return Content.Add(widget);
    }

    private void HideFrom(int place)
    {
        if (place < shown.Count && StageOrNone is { } stage)
            replacedAt = stage.Clock.RealNow;
        for (var i = shown.Count - 1; i >= place; i--)
            Hide(i);
    }

    private void Hide(int place)
    {
        shown[place].Widget.Active = false;
        spare.Add(shown[place]);
        shown.RemoveAt(place);
    }

    private void Learn(int index, Widget widget)
    {
        var length = widget.Size[Axis];
        if (length == lengths[index])
            return;

        if (knownCount == 0)
        {
            // This is the first measured item. It changes the estimated lengths of all items before it.
            Shift(0, index * (double)(length - typicalLength));
            typicalLength = length;
        }

        if (float.IsNaN(lengths[index]))
            knownCount++;
        else
            knownLength -= lengths[index];
        knownLength += length;
        lengths[index] = length;
    }

    /// <summary>Keeps the items in sight in place when those before them change in number or length.</summary>
    private void Shift(int items, double length)
    {
        first += items;
        firstAt += length;
        scrolled += (float)length;
    }

    /// <summary>Distance from the start of an item to that of the next one.</summary>
    private float Pitch(int index) => (float.IsNaN(lengths[index]) ? typicalLength : lengths[index]) + spacing;

    /// <summary>Offset at which an item begins; that of the list's end if the item has been removed.</summary>
    private Vector2 OffsetOf(int index) => Along(StartOf(Math.Min(index, Count)) * Sign);

    private Vector2 Along(float length) => Axis == 0 ? new Vector2(length, 0) : new Vector2(0, length);

    private sealed class Items(LongList list) : Widget, IDragHandler
    {
        /// <summary>Blocks presses just after items were replaced: the finger was on its way to the old ones.</summary>
        bool IDragHandler.Touched(PointerEvent pointer) => Stage.Clock.RealNow - list.replacedAt < PlayerInput.GlanceSeconds;

        /// <summary>The list itself handles drags.</summary>
        bool IDragHandler.Follows(Vector2 pull) => false;

        /// <summary>An item's new size affects the list's layout, but not that of the list's parents.</summary>
        protected override void ChildChanged() => list.Invalidate();
    }
}
