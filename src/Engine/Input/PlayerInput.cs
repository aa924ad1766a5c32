using System.Numerics;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Engine.Input;

/// <summary>
/// Turns what pointers and keys do into calls on the objects under them. Hosts and tests feed it; it keeps its own state and
/// never asks the system.
/// </summary>
public sealed class PlayerInput(Stage stage)
{
    /// <summary>How far a pressed pointer may stray, in units, before it drags.</summary>
    private const float DragThreshold = 5;

    private readonly Dictionary<int, Held> pointers = [];

    /// <summary>Escape went down and nobody who edits a text needed it.</summary>
    public event Action? BackPressed;

    /// <summary>Any other key that the focus did not use up.</summary>
    public event Action<KeyPress>? KeyPressed;

    public IFocused? Focus { get; private set; }

    public void SetFocus(IFocused? next)
    {
        if (Focus == next)
            return;
        var last = Focus;
        Focus = next;
        last?.Unfocused();
        next?.Focused();
    }

    public void Press(int id, Vector2 at, int clicks = 1)
    {
        var held = Move(id, at);
        var pointer = held.Pointer;
        var hit = HitTest.At(stage.Root, at);
        if (Focus is SceneObject focused && (hit == null || !IsWithin(hit, focused)))
            SetFocus(null);

        (pointer.IsDown, pointer.IsDragging, pointer.PressedAt, pointer.Clicks) = (true, false, at, clicks);
        held.Pressed = hit?.GetUpwards<IPressed>();
        held.Drags = hit?.GetUpwards<IDragged>();
        Tell(held.Pressed, static (handler, pointer) => handler.Pressed(pointer), pointer);
    }

    public void Release(int id, Vector2 at)
    {
        var held = Move(id, at);
        var pointer = held.Pointer;
        if (!pointer.IsDown)
            return;

        pointer.IsDown = false;
        var (pressed, dragged) = (held.Pressed, held.Drags);
        (held.Pressed, held.Drags) = (null, null);
        Tell(pressed, static (handler, pointer) => handler.Released(pointer), pointer);
        if (pressed != null && HitTest.At(stage.Root, at)?.GetUpwards<IPressed>() == pressed)
            Tell(pressed, static (handler, pointer) => handler.Clicked(pointer), pointer);
        if (pointer.IsDragging)
            Tell(dragged, static (handler, pointer) => handler.DragEnded(pointer), pointer);
        pointer.IsDragging = false;
        if (id != 0)
            Forget(id);
    }

    /// <summary>The pointer is at this place now, pressed or not.</summary>
    public void MoveTo(int id, Vector2 at)
    {
        var held = Move(id, at);
        var pointer = held.Pointer;
        if (!pointer.IsDown || held.Drags == null || pointer.Delta == Vector2.Zero)
            return;

        if (!pointer.IsDragging)
        {
            if (Vector2.Distance(at, pointer.PressedAt) < DragThreshold * stage.Screen.Step)
                return;
            pointer.IsDragging = true;
            // Whoever was pressed below the dragged object gets no click from this press any more.
            if (held.Pressed != null && !ReferenceEquals(held.Pressed, held.Drags))
            {
                Tell(held.Pressed, static (handler, pointer) => handler.Released(pointer), pointer);
                held.Pressed = null;
            }

            Tell(held.Drags, static (handler, pointer) => handler.DragBegan(pointer), pointer);
        }

        Tell(held.Drags, static (handler, pointer) => handler.Dragged(pointer), pointer);
    }

    public void Wheel(Vector2 at, Vector2 notches)
    {
        var pointer = Move(0, at).Pointer;
        for (var over = HitTest.At(stage.Root, at); over != null; over = over.Parent)
            if (over.Get<IWheeled>()?.Wheeled(notches, pointer) == true)
                return;
    }

    public void PressKey(KeyPress press)
    {
        if (Focus?.KeyPressed(press) == true)
            return;
        if (press is { Key: Key.Escape, IsRepeat: false })
            BackPressed?.Invoke();
        else
            KeyPressed?.Invoke(press);
    }

    public void Type(string text) => Focus?.Typed(text);

    public void Compose(string text) => Focus?.Composing(text);

    private Held Move(int id, Vector2 at)
    {
        if (!pointers.TryGetValue(id, out var held))
            pointers[id] = held = new Held(new PointerEvent(id) { Position = at });
        held.Pointer.Delta = at - held.Pointer.Position;
        held.Pointer.Position = at;
        Hover(held, HitTest.At(stage.Root, at)?.GetUpwards<IHovered>());
        return held;
    }

    private void Forget(int id)
    {
        Hover(pointers[id], null);
        pointers.Remove(id);
    }

    private void Hover(Held held, IHovered? over)
    {
        if (held.Over == over)
            return;
        var last = held.Over;
        held.Over = over;
        Tell(last, static (handler, pointer) => handler.Left(pointer), held.Pointer);
        Tell(over, static (handler, pointer) => handler.Entered(pointer), held.Pointer);
    }

    private void Tell<T>(T? handler, Action<T, PointerEvent> call, PointerEvent pointer) where T : class
    {
        if (handler is null or Behaviour { IsGone: true })
            return;
        try
        {
            call(handler, pointer);
        }
        catch (Exception error)
        {
            stage.Report(error, handler);
        }
    }

    private static bool IsWithin(SceneObject part, SceneObject whole)
    {
        for (SceneObject? at = part; at != null; at = at.Parent)
            if (at == whole)
                return true;
        return false;
    }

    private sealed class Held(PointerEvent pointer)
    {
        public readonly PointerEvent Pointer = pointer;
        public IPressed? Pressed;
        public IDragged? Drags;
        public IHovered? Over;
    }
}
