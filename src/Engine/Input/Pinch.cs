namespace Tarrowind.Engine.Input;

/// <summary>Two fingers that move apart or together, or the wheel with the control key. In pixels of the device screen.</summary>
/// <param name="Center">The point between the fingers, or the mouse.</param>
/// <param name="Distance">Between the fingers.</param>
/// <param name="Change">What this event has added to the distance.</param>
public readonly record struct Pinch(Vector2 Center, float Distance, float Change);

/// <summary>Handles pinches. Each movement of the wheel makes all three calls in turn.</summary>
public interface IPinchHandler
{
    void PinchBegan(Pinch pinch) { }

    void Pinched(Pinch pinch) { }

    void PinchEnded(Pinch pinch) { }
}

/// <summary>Recognises pinches: two fingers down on the same object.</summary>
internal sealed class Pinches(Handlers handlers)
{
    /// <summary>The wheel acts like two fingers: how far they are apart, and how far a notch moves them, in pixels.</summary>
    private const float WheelDistance = 500, WheelNotch = 50;

    private readonly List<(PointerEvent Finger, SceneObject Target)> down = [];

    /// <summary>The first two fingers that are down on the same object.</summary>
    private (PointerEvent First, PointerEvent Second, SceneObject Target)? pair;

    public void Press(PointerEvent finger, SceneObject? hit)
    {
        if (handlers.Nearest<IPinchHandler>(hit) is not { } target)
            return;
        down.Add((finger, target));
        if (pair != null)
            return;
        foreach (var (first, other) in down)
        {
            if (first == finger || other != target)
                continue;
            pair = (first, finger, target);
            handlers.TellAll(target, Between(first, finger),
                static (IPinchHandler handler, Pinch pinch) => handler.PinchBegan(pinch));
            return;
        }
    }

    public void Move(PointerEvent finger)
    {
        if (pair is not { } fingers || fingers.First != finger && fingers.Second != finger)
            return;
        var now = Between(fingers.First, fingers.Second);
        var other = fingers.First == finger ? fingers.Second : fingers.First;
        var before = Vector2.Distance(finger.Position - finger.Delta, other.Position);
        handlers.TellAll(fingers.Target, now with { Change = now.Distance - before },
            static (IPinchHandler handler, Pinch pinch) => handler.Pinched(pinch));
    }

    public void Release(PointerEvent finger)
    {
        down.RemoveAll(pressed => pressed.Finger == finger);
        if (pair is not { } fingers || fingers.First != finger && fingers.Second != finger)
            return;
        pair = null;
        handlers.TellAll(fingers.Target, Between(fingers.First, fingers.Second),
            static (IPinchHandler handler, Pinch pinch) => handler.PinchEnded(pinch));
    }

    public void Wheel(Vector2 at, float notches, SceneObject? over)
    {
        var target = handlers.Nearest<IPinchHandler>(over);
        var change = notches * WheelNotch;
        var start = new Pinch(at, WheelDistance, 0);
        var end = new Pinch(at, WheelDistance + change, change);
        handlers.TellAll(target, start, static (IPinchHandler handler, Pinch pinch) => handler.PinchBegan(pinch));
        handlers.TellAll(target, end, static (IPinchHandler handler, Pinch pinch) => handler.Pinched(pinch));
        handlers.TellAll(target, end with { Change = 0 },
            static (IPinchHandler handler, Pinch pinch) => handler.PinchEnded(pinch));
    }

    private static Pinch Between(PointerEvent first, PointerEvent second) =>
        new((first.Position + second.Position) / 2, Vector2.Distance(first.Position, second.Position), 0);
}
