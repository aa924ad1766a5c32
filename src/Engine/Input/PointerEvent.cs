namespace Tarrowind.Engine.Input;

/// <summary>One finger, or the mouse as number 0. Places are pixels of the device screen with y up.</summary>
public sealed class PointerEvent(int id)
{
    public int Id { get; } = id;

    public Vector2 Position { get; internal set; }

    /// <summary>Where it was pressed.</summary>
    public Vector2 PressedAt { get; internal set; }

    /// <summary>Movement of this event alone.</summary>
    public Vector2 Delta { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>It drags something, and is too far from where it was pressed to click anything else.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>Quick presses in a row: 2 for a double click.</summary>
    public int Clicks { get; internal set; }
}

/// <summary>
/// Takes presses. They go to the nearest object, from the one that was hit upwards, that is one or has a component that is one.
/// It is told of none that was meant for what has lain there before.
/// </summary>
public interface IPressHandler
{
    /// <summary>
    /// Quick presses on such things are all meant, though these come and go under the pointer: in a battle every moment counts.
    /// </summary>
    bool IsQuick => false;

    void Pressed(PointerEvent pointer) { }

    /// <summary>Follows every press: early, with the pointer still down, when it begins to drag something else.</summary>
    void Released(PointerEvent pointer) { }

    /// <summary>Released over the object that was pressed.</summary>
    void Clicked(PointerEvent pointer) { }
}

/// <summary>Can be dragged, also by something that lies in it: a button in a list moves the list.</summary>
public interface IDragHandler
{
    /// <summary>
    /// A pointer goes down on it or on something in it. Returns whether that was for it alone: the touch that stops a moving
    /// list presses nothing there.
    /// </summary>
    bool Touched(PointerEvent pointer) => false;

    /// <summary>
    /// Whether this much movement since the press drags it; 1 is the least that counts. Its parents are asked next, so a list
    /// inside another one can leave them the other direction.
    /// </summary>
    bool Follows(Vector2 pull) => pull.LengthSquared() >= 1;

    void DragBegan(PointerEvent pointer) { }

    void Dragged(PointerEvent pointer) { }

    void DragEnded(PointerEvent pointer) { }
}

public interface IHoverHandler
{
    void Entered(PointerEvent pointer) { }

    void Left(PointerEvent pointer) { }
}

public interface IWheelHandler
{
    /// <summary>Notches, up and right positive. Returns whether it had a use for them; if not, its parents are asked.</summary>
    bool Wheeled(Vector2 notches, PointerEvent pointer);
}
