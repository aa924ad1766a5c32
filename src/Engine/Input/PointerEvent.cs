using System.Numerics;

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

    /// <summary>It has moved too far for a click.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>Quick presses in a row: 2 for a double click.</summary>
    public int Clicks { get; internal set; }
}

/// <summary>Takes presses. They go to the nearest one, from the object that was hit upwards.</summary>
public interface IPressed
{
    void Pressed(PointerEvent pointer) { }

    /// <summary>Always follows a press; early, without a click, when the pointer begins to drag something else.</summary>
    void Released(PointerEvent pointer) { }

    /// <summary>Released over the object that was pressed.</summary>
    void Clicked(PointerEvent pointer) { }
}

/// <summary>Can be dragged, also by something that lies on it: a button in a list moves the list.</summary>
public interface IDragged
{
    void DragBegan(PointerEvent pointer) { }

    void Dragged(PointerEvent pointer) { }

    void DragEnded(PointerEvent pointer) { }
}

public interface IHovered
{
    void Entered(PointerEvent pointer) { }

    void Left(PointerEvent pointer) { }
}

public interface IWheeled
{
    /// <summary>Notches, up and right positive. Returns whether it had a use for them; if not, the parents are asked.</summary>
    bool Wheeled(Vector2 notches, PointerEvent pointer);
}
