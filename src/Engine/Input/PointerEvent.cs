namespace Tarrowind.Engine.Input;

/// <summary>A finger, or the mouse, whose id is 0. Positions are pixels of the device screen, y up.</summary>
public sealed class PointerEvent(int id)
{
    public int Id { get; } = id;

    public Vector2 Position { get; internal set; }

    /// <summary>Where it was pressed.</summary>
    public Vector2 PressedAt { get; internal set; }

    /// <summary>Movement of this event alone.</summary>
    public Vector2 Delta { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>It is dragging something, and can no longer click anything else.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>Quick presses in a row: 2 for a double click.</summary>
    public int Clicks { get; internal set; }
}

/// <summary>
/// Handles presses on its object, and on children without a handler of their own. If the object has only just appeared under
/// the pointer, presses are ignored, as they were meant for something else.
/// </summary>
public interface IPressHandler
{
    /// <summary>
    /// True lets this be pressed as soon as it appears under the pointer, provided the previous press was on something quick
    /// too. For battles, where every moment counts.
    /// </summary>
    bool IsQuick => false;

    void Pressed(PointerEvent pointer) { }

    /// <summary>Called when the pointer is released, or as soon as it begins to drag something else.</summary>
    void Released(PointerEvent pointer) { }

    /// <summary>Called after <see cref="Released"/> when the pointer is let go over the object that it pressed.</summary>
    void Clicked(PointerEvent pointer) { }
}

/// <summary>Can be dragged, even by something inside it: dragging a button in a list moves the list.</summary>
public interface IDragHandler
{
    /// <summary>
    /// Called when a pointer goes down on this or on something inside it. True stops the press from reaching what is inside, as
    /// when a touch halts a moving list.
    /// </summary>
    bool Touched(PointerEvent pointer) => false;

    /// <summary>
    /// Whether this movement since the press, measured in drag thresholds, drags it. If not, its parents are asked: a vertical
    /// list can leave sideways drags to a horizontal one around it.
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
    /// <summary>
    /// Called with notches, up and right positive. Returns whether it has handled them; if not, its parents are asked.
    /// </summary>
    bool Wheeled(Vector2 notches, PointerEvent pointer);
}
