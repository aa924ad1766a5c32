using System.Numerics;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Engine.Interface;

/// <summary>What happens at the ends of a scroll view.</summary>
public enum ScrollEnds
{
    /// <summary>They give way with growing resistance, and spring back.</summary>
    Elastic,

    Hard,

    /// <summary>There are none: somebody else keeps the content in sight.</summary>
    None,
}

/// <summary>
/// Shows a part of its content and lets the player move it: by dragging, also at the buttons in it, with a push that runs on,
/// and with the wheel. Content that fits rests where its anchors hold it.
/// </summary>
public class ScrollView : Widget, IPressed, IDragged, IWheeled, ILateUpdate, ILastUpdate
{
    /// <summary>What a second leaves of the speed, and the speed in units a second that counts as standing still.</summary>
    private const float Friction = 0.135f, Standstill = 1;

    /// <summary>From this speed on a touch stops the content and presses nothing in it.</summary>
    private const float CatchSpeed = 60;

    /// <summary>Seconds over which the speed of a drag is averaged.</summary>
    private const float SpeedMemory = 0.03f;

    /// <summary>Part of the finger's way that the content follows just behind an end.</summary>
    private const float Give = 0.55f;

    /// <summary>Of the springs that pull the content to its ends, and to where the wheel sends it. They take about a tenth of a second.</summary>
    private const float Stiffness = 25;

    /// <summary>Units.</summary>
    private const float WheelNotch = 50;

    private Widget? content;
    private Anchor hung = Anchor.Center;
    private bool horizontal, vertical = true, canScroll = true;

    /// <summary>Where the content is, and the same in whole pixels: letters and lines would shimmer as it moves.</summary>
    private Vector2 offset, placed;

    private PointerEvent? finger;
    private Vector2 grip, pulled, pulledTo, dragged;
    private Vector2 velocity, glide;
    private (Vector2 Offset, Vector2 Content, Vector2 View) told;

    public ScrollView() => (Clips, TakesHits) = (true, true);

    /// <summary>
    /// Once a frame, when the content has moved or changed its size, whatever the reason. What listeners move is not told again.
    /// </summary>
    public event Action? Changed;

    /// <summary>
    /// Hangs on the upper edge and is as wide as the view, or on the left edge and as high, unless it has anchors of its own.
    /// </summary>
    public Widget Content
    {
        get => content ?? throw new InvalidOperationException($"{this} has no content.");
        init
        {
            content = Add(value);
            Hang();
        }
    }

    public bool Horizontal
    {
        get => horizontal;
        set
        {
            horizontal = value;
            Hang();
        }
    }

    public bool Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Hang();
        }
    }

    public ScrollEnds Ends { get; set; }

    /// <summary>False: the content stays where it is, also behind an end, until somebody moves it from outside.</summary>
    public bool CanScroll
    {
        get => canScroll;
        set
        {
            canScroll = value;
            Stop();
        }
    }

    /// <summary>How far the content has moved from where its anchors hold it. Anybody may write it at any time.</summary>
    public virtual Vector2 Offset
    {
        get => Content.Position == placed ? offset : Content.Position;
        set
        {
            offset = value;
            Content.Position = placed = new Vector2(ToPixels(value.X), ToPixels(value.Y));
        }
    }

    /// <summary>Units a second. Writing it gives the content a push.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => (velocity, glide) = (value, Vector2.Zero);
    }

    /// <summary>
    /// The part of the way on which the content is: (0, 0) shows its lower left corner, (0, 1) its upper left one. Content that
    /// fits is at its far end, as there is no more to come.
    /// </summary>
    public Vector2 Part
    {
        get
        {
            var (offset, (least, most)) = (Offset, Limits());
            return new Vector2(PartOf(0), PartOf(1));

            float PartOf(int axis) =>
                most[axis] > least[axis] ? (most[axis] - offset[axis]) / (most[axis] - least[axis]) : 1 - Content.Pivot[axis];
        }
        set
        {
            var (least, most) = Limits();
            Offset = most - (most - least) * value;
        }
    }

    /// <summary>On its way to where <see cref="GlideTo"/> or the wheel has sent it.</summary>
    public bool IsGliding => glide != Vector2.Zero;

    public virtual Vector2 ContentSize => Content.Size;

    bool IDragged.Touched(PointerEvent pointer)
    {
        if (!canScroll)
            return false;
        var isCaught = !IsGliding && velocity.Length() > CatchSpeed;
        finger = pointer;
        Stop();
        return isCaught;
    }

    bool IDragged.Follows(Vector2 pull) => canScroll && (vertical && MathF.Abs(pull.Y) >= 1 || horizontal && MathF.Abs(pull.X) >= 1);

    void IDragged.DragBegan(PointerEvent pointer)
    {
        finger = pointer;
        (grip, pulledTo) = (FromScreen(pointer.Position), new Vector2(float.NaN));
    }

    void IDragged.Dragged(PointerEvent pointer)
    {
        if (pointer != finger || !canScroll)
            return;

        var at = FromScreen(pointer.Position);
        var way = (at - grip) * new Vector2(horizontal ? 1 : 0, vertical ? 1 : 0);
        var before = Offset;
        // Others may have moved the content since: the pull goes on from there.
        pulled = (before == pulledTo ? pulled : Pull(before, loosen: true)) + way;
        Offset = pulledTo = Pull(pulled, loosen: false);
        dragged += pulledTo - before;
        grip = at;
    }

    bool IWheeled.Wheeled(Vector2 notches, PointerEvent pointer)
    {
        // A strip that only moves sideways takes the common wheel for it.
        var way = -WheelNotch * (vertical ? notches with { X = horizontal ? notches.X : 0 } : new Vector2(notches.X - notches.Y, 0));
        if (!canScroll)
            return false;
        var goal = Offset + glide + way;
        if (Ends != ScrollEnds.None)
            goal = Inside(goal);
        if (goal == Offset)
            return IsGliding;
        glide = goal - Offset;
        return true;
    }

    public virtual void LateUpdate()
    {
        var seconds = Stage.Clock.RealDelta;
        if (!canScroll || seconds == 0)
            return;
        if (finger is { IsDown: true })
        {
            velocity = Vector2.Lerp(dragged / seconds, velocity, MathF.Exp(-seconds / SpeedMemory));
            dragged = Vector2.Zero;
            return;
        }

        finger = null;
        var (before, (least, most)) = (Offset, Limits());
        var offset = before;
        if (horizontal)
            offset.X = Move(0, seconds, offset.X, least.X, most.X);
        if (vertical)
            offset.Y = Move(1, seconds, offset.Y, least.Y, most.Y);
        if (offset != before)
            Offset = offset;
    }

    void ILastUpdate.LastUpdate()
    {
        if (told == (Offset, ContentSize, Size))
            return;
        Changed?.Invoke();
        told = (Offset, ContentSize, Size);
    }

    public void Stop() => Velocity = Vector2.Zero;

    /// <summary>Sends the content to another offset, quickly and smoothly.</summary>
    public void GlideTo(Vector2 offset) => glide = Inside(offset) - Offset;

    /// <summary>Whether the middle of this part of the content is in sight.</summary>
    public bool Shows(Widget part) => Area.Contains(FromScreen(part.ToScreen(part.Size / 2)));

    /// <summary>Scrolls no further than it takes to bring all of this part of the content into sight.</summary>
    public void Reveal(Widget part)
    {
        var (low, high) = (FromScreen(part.ToScreen(Vector2.Zero)), FromScreen(part.ToScreen(part.Size)));
        GlideTo(Offset + Vector2.Max(-low, Vector2.Zero) + Vector2.Min(Size - high, Vector2.Zero));
    }

    /// <summary>It can be made as small as one likes.</summary>
    protected internal override float MeasureLeastWidth() => 0;

    protected internal override float MeasureLeastHeight(float width) => 0;

    /// <summary>The offsets between which the content has no gap at its ends.</summary>
    protected internal virtual (Vector2 Least, Vector2 Most) Limits()
    {
        var (view, size, anchor) = (Size, ContentSize, Content.Anchor);
        var rest = view * Vector2.Lerp(anchor.Min, anchor.Max, anchor.Pivot) - size * anchor.Pivot;
        var room = view - size;
        return (new Vector2(room.X < 0 ? room.X - rest.X : 0, room.Y < 0 ? room.Y - rest.Y : 0),
            new Vector2(room.X < 0 ? -rest.X : 0, room.Y < 0 ? -rest.Y : 0));
    }

    protected float ToPixels(float offset)
    {
        var step = StageOrNone?.Screen.Step ?? 1;
        return MathF.Round(offset * step) / step;
    }

    protected Vector2 Inside(Vector2 offset)
    {
        var (least, most) = Limits();
        return Vector2.Clamp(offset, least, most);
    }

    /// <summary>One frame of one direction. Returns where the content is now.</summary>
    private float Move(int axis, float seconds, float offset, float least, float most)
    {
        var end = Math.Clamp(offset, least, most);
        if (Ends != ScrollEnds.None && end != offset)
        {
            glide[axis] = 0;
            if (Ends == ScrollEnds.Elastic)
                return end + Spring(axis, seconds, offset - end);
            velocity[axis] = 0;
            return end;
        }

        if (glide[axis] != 0)
        {
            var goal = offset + glide[axis];
            var left = Spring(axis, seconds, -glide[axis]);
            glide[axis] = -left;
            return goal + left;
        }

        if (MathF.Abs(velocity[axis]) < Standstill)
        {
            velocity[axis] = 0;
            return offset;
        }

        var before = velocity[axis];
        velocity[axis] *= MathF.Pow(Friction, seconds);
        // The exact way at a speed that falls all the time, so that every frame rate comes to the same place.
        return offset + (velocity[axis] - before) / MathF.Log(Friction);
    }

    /// <summary>Pulls towards 0 without swinging. Returns what is left of the distance.</summary>
    private float Spring(int axis, float seconds, float distance)
    {
        var speed = velocity[axis];
        var (fade, push) = (MathF.Exp(-Stiffness * seconds), speed + Stiffness * distance);
        velocity[axis] = (speed - Stiffness * push * seconds) * fade;
        distance = (distance + push * seconds) * fade;
        if (MathF.Abs(distance) > 0.25f || MathF.Abs(velocity[axis]) > 10)
            return distance;
        velocity[axis] = 0;
        return 0;
    }

    /// <summary>Where the content is when it is pulled this far; or, the other way round, how far it must have been pulled.</summary>
    private Vector2 Pull(Vector2 offset, bool loosen)
    {
        if (Ends == ScrollEnds.None)
            return offset;
        var (end, view) = (Inside(offset), Size);
        return Ends == ScrollEnds.Hard ? end : end + new Vector2(Behind(0), Behind(1));

        float Behind(int axis)
        {
            var part = (offset[axis] - end[axis]) / view[axis];
            var size = MathF.Abs(part);
            return view[axis] * MathF.Sign(part) * (loosen ? size / (Give * MathF.Max(1 - size, 0.01f)) : 1 - 1 / (size * Give + 1));
        }
    }

    private void Hang()
    {
        if (content == null || content.Anchor != hung)
            return;
        content.Anchor = hung = horizontal ? vertical ? Anchor.TopLeft : Anchor.FillLeft : Anchor.FillTop;
    }
}
