namespace Tarrowind.Engine.Interface;

/// <summary>How the content responds to fingers and the wheel, and how it moves by itself.</summary>
public partial class ScrollView : IPressHandler, IDragHandler, IWheelHandler, ILateUpdate
{
    /// <summary>
    /// The fraction of the speed that is left after a second, and the speed, in units per second, that counts as 0.
    /// </summary>
    private const float Friction = 0.135f, Standstill = 1;

    /// <summary>If content coasts faster than this, in units per second, a touch stops it and presses nothing.</summary>
    private const float CatchSpeed = 60;

    /// <summary>Seconds over which the speed of a drag is averaged.</summary>
    private const float SpeedMemory = 0.03f;

    /// <summary>Just past an end, the content follows only this fraction of the finger's movement.</summary>
    private const float Give = 0.55f;

    /// <summary>Strength of the springs that pull the content back to its ends, and to where it glides.</summary>
    private const float Stiffness = 25;

    /// <summary>Units to scroll per notch.</summary>
    private const float WheelNotch = 50;

    private PointerEvent? finger;
    private Vector2 grip, pulled, pulledTo, dragged;
    private Vector2 velocity, glide;

    bool IDragHandler.Touched(PointerEvent pointer)
    {
        if (!canScroll)
            return false;
        var isCaught = !IsGliding && velocity.Length() > CatchSpeed;
        finger = pointer;
        Stop();
        return isCaught;
    }

    bool IDragHandler.Follows(Vector2 pull) =>
        canScroll && (vertical && MathF.Abs(pull.Y) >= 1 || horizontal && MathF.Abs(pull.X) >= 1);

    void IDragHandler.DragBegan(PointerEvent pointer)
    {
        finger = pointer;
        grip = FromScreen(pointer.Position);
        pulledTo = new Vector2(float.NaN);
    }

    void IDragHandler.Dragged(PointerEvent pointer)
    {
        if (pointer != finger || !canScroll)
            return;

        var at = FromScreen(pointer.Position);
        var way = (at - grip) * new Vector2(horizontal ? 1 : 0, vertical ? 1 : 0);
        var before = Offset;
        // If something else has moved the content since, the drag continues from there.
        pulled = (before == pulledTo ? pulled : Pull(before, loosen: true)) + way;
        Offset = pulledTo = Pull(pulled, loosen: false);
        dragged += pulledTo - before;
        grip = at;
    }

    bool IWheelHandler.Wheeled(Vector2 notches, PointerEvent pointer)
    {
        // A view that only scrolls sideways uses the ordinary wheel for that.
        var way = vertical ? notches with { X = horizontal ? notches.X : 0 } : new Vector2(notches.X - notches.Y, 0);
        if (!canScroll)
            return false;
        var goal = Offset + glide - way * WheelNotch;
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
        var before = Offset;
        var (least, most) = Limits();
        var offset = before;
        if (horizontal)
            offset.X = Move(0, seconds, offset.X, least.X, most.X);
        if (vertical)
            offset.Y = Move(1, seconds, offset.Y, least.Y, most.Y);
        if (offset != before)
            Offset = offset;
    }

    /// <summary>Moves the content along one axis for one frame. Returns its new offset.</summary>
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
        // The exact distance covered at an exponentially falling speed, so that every frame rate ends at the same point.
        return offset + (velocity[axis] - before) / MathF.Log(Friction);
    }

    /// <summary>Pulls towards 0 without oscillating. Returns the remaining distance.</summary>
    private float Spring(int axis, float seconds, float distance)
    {
        var speed = velocity[axis];
        var fade = MathF.Exp(-Stiffness * seconds);
        var push = speed + Stiffness * distance;
        velocity[axis] = (speed - Stiffness * push * seconds) * fade;
        distance = (distance + push * seconds) * fade;
        if (MathF.Abs(distance) > 0.25f || MathF.Abs(velocity[axis]) > 10)
            return distance;
        velocity[axis] = 0;
        return 0;
    }

    /// <summary>
    /// Converts the distance pulled into an offset, with resistance beyond the ends. With <paramref name="loosen"/>, converts an
    /// offset back into that distance.
    /// </summary>
    private Vector2 Pull(Vector2 offset, bool loosen)
    {
        if (Ends == ScrollEnds.None)
            return offset;
        var end = Inside(offset);
        var view = Size;
        return Ends == ScrollEnds.Hard ? end : end + new Vector2(Behind(0), Behind(1));

        float Behind(int axis)
        {
            if (offset[axis] == end[axis])
                return 0;
            var part = (offset[axis] - end[axis]) / view[axis];
            var size = MathF.Abs(part);
            size = loosen ? size / (Give * MathF.Max(1 - size, 0.01f)) : 1 - 1 / (size * Give + 1);
            return view[axis] * MathF.Sign(part) * size;
        }
    }
}
