namespace Tarrowind.Engine.Input;

/// <summary>
/// Turns pointer and key input into calls on objects, which it finds where the player last saw them. Hosts and tests feed it; it
/// never asks the system.
/// </summary>
public sealed class PlayerInput
{
    /// <summary>How far a pressed pointer may stray, in units, before it drags.</summary>
    private const float DragThreshold = 5;

    /// <summary>A press within this time after something appears can't have been meant for it.</summary>
    internal const double GlanceSeconds = 0.3;

    /// <summary>Presses closer together than this may be a double click.</summary>
    private const double DoubleClickSeconds = 0.7;

    private readonly Stage stage;
    private readonly Handlers handlers;
    private readonly Pinches pinches;
    private readonly List<Finger> fingers = [];

    /// <summary>The text that an input method is composing, and the one that <see cref="CompleteText"/> has last typed.</summary>
    private string composition = "", completed = "";

    internal PlayerInput(Stage stage)
    {
        this.stage = stage;
        handlers = new Handlers(stage);
        pinches = new Pinches(handlers);
    }

    /// <summary>Raised for key presses that nothing else has handled.</summary>
    public event Action<KeyPress>? KeyPressed;

    /// <summary>Raised with the position, in device screen pixels, when the mouse or first finger is released anywhere.</summary>
    public event Action<Vector2>? PrimaryReleased;

    public IFocusable? Focus { get; private set; }

    /// <summary>Whether something has opened over the focused control. If so, neither keys nor pointers reach it.</summary>
    public bool IsFocusCovered => Focus is Control control && !FocusOrder.IsInReach(stage.Root, control);

    public void SetFocus(IFocusable? next)
    {
        if (Focus == next)
            return;
        CompleteText();
        var last = Focus;
        Focus = next;
        if (last != null)
            TellOfFocus(last, static (focused, _) => focused.Unfocused());
        // Unfocused may have moved the focus elsewhere.
        if (next != null && Focus == next)
            TellOfFocus(next, static (focused, _) => focused.Focused());
    }

    /// <param name="id">0 for the mouse, others for fingers.</param>
    /// <param name="at">Pixels of the device screen, y up.</param>
    /// <param name="clicks">Quick presses in a row, this one included.</param>
    public void Press(int id, Vector2 at, int clicks = 1)
    {
        var finger = Move(id, at);
        var pointer = finger.Pointer;
        if (pointer.IsDown)
            return;

        var isMeant = IsMeant(finger);
        // Impatient clicks count as one row even while there is nothing to press, as behind the curtain between two scenes.
        if (IsInRow(finger))
            finger.LastPressedAt = stage.Clock.RealNow;
        pointer.IsDown = true;
        pointer.PressedAt = at;
        pointer.Clicks = clicks;
        if (isMeant && (Focus as SceneObject ?? (Focus as Component)?.Object) is { } focused
            && TakesFocusFrom(focused, finger.Over))
            SetFocus(null);

        finger.Hit = finger.Over;
        for (var above = finger.Over; above != null; above = above.Parent)
            if (handlers.AskAll(above, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.Touched(pointer)))
                finger.Hit = above;
        if (isMeant)
            PressDown(finger);
        pinches.Press(pointer, finger.Hit);
    }

    /// <summary>Moves the pointer here, pressed or not.</summary>
    public void MoveTo(int id, Vector2 at)
    {
        var finger = Move(id, at);
        var pointer = finger.Pointer;
        if (!pointer.IsDown || pointer.Delta == Vector2.Zero)
            return;

        if (!pointer.IsDragging)
            TryToDrag(finger);
        handlers.TellAll(finger.Dragged, pointer,
            static (IDragHandler handler, PointerEvent pointer) => handler.Dragged(pointer));
        pinches.Move(pointer);
    }

    /// <summary>Lifts the pointer. A cancelled touch clicks nothing: the system took it for a gesture of its own.</summary>
    public void Release(int id, Vector2 at, bool isCancelled = false)
    {
        var finger = Move(id, at);
        var pointer = finger.Pointer;
        if (!pointer.IsDown)
            return;

        pinches.Release(pointer);
        pointer.IsDown = false;
        var pressed = finger.Pressed;
        var dragged = finger.Dragged;
        finger.Hit = null;
        finger.Pressed = null;
        finger.Dragged = null;
        handlers.TellAll(pressed, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.Released(pointer));
        if (!isCancelled && handlers.Nearest<IPressHandler>(finger.Over) == pressed)
            handlers.TellAll(pressed, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.Clicked(pointer));
        handlers.TellAll(dragged, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.DragEnded(pointer));
        pointer.IsDragging = false;

        // A lifted finger hovers over nothing, unlike the mouse. Its position is kept, as a second tap may follow.
        if (id != 0)
        {
            finger.IsLifted = true;
            Hover(finger, null);
        }

        if (id <= 1)
            Raise(PrimaryReleased, at);
    }

    /// <summary>Call when the mouse leaves the window. A pressed mouse counts as still inside.</summary>
    public void Leave()
    {
        if (fingers.Find(static finger => finger.Pointer is { Id: 0, IsDown: false }) is not { } mouse)
            return;
        Hover(mouse, null);
        fingers.Remove(mouse);
    }

    /// <param name="at">Where the mouse is.</param>
    /// <param name="notches">Up and right positive.</param>
    /// <param name="pinches">Whether the control key is down, which makes it a pinch.</param>
    public void Wheel(Vector2 at, Vector2 notches, bool pinches = false)
    {
        var finger = Move(0, at);
        if (pinches)
        {
            this.pinches.Wheel(at, notches.Y, finger.Over);
            return;
        }

        var turn = (notches, finger.Pointer);
        for (var over = finger.Over; over != null; over = over.Parent)
            if (handlers.AskAll(over, turn,
                static (IWheelHandler handler, (Vector2 Way, PointerEvent Mouse) turn) => handler.Wheeled(turn.Way, turn.Mouse)))
                return;
    }

    public void PressKey(KeyPress press)
    {
        completed = "";
        // Tab always moves the focus: it is the way out of text fields, which handle most other keys.
        if (press.Key == Key.Tab)
        {
            MoveFocus(press.Shift ? -1 : 1);
            return;
        }

        if (Focus != null && !IsFocusCovered && handlers.Ask(Focus, press, static (focused, press) => focused.KeyPressed(press)))
            return;
        if (press is { Key: Key.Escape, IsRepeat: false } && PressBackKey())
            return;
        if (Focus != null && press.Key is (Key.Up or Key.Down))
            MoveFocus(press.Key == Key.Up ? -1 : 1);
        else
            Raise(KeyPressed, press);
    }

    public void Type(string text)
    {
        // Some input methods still type their text after CompleteText has done so.
        var isKnown = text == completed;
        completed = "";
        if (Focus != null && !isKnown && !IsFocusCovered)
            handlers.Tell(Focus, text, static (focused, text) => focused.Typed(text));
    }

    public void Compose(string text)
    {
        if (text != "")
        {
            if (IsFocusCovered)
                return;
            completed = "";
        }

        composition = text;
        if (Focus != null)
            handlers.Tell(Focus, text, static (focused, text) => focused.Composing(text));
    }

    /// <summary>
    /// Types the text being composed as it stands. Otherwise the input method drops it when the focus moves on.
    /// </summary>
    public void CompleteText()
    {
        if (composition == "")
            return;
        completed = composition;
        Compose("");
        if (Focus != null)
            handlers.Tell(Focus, completed, static (focused, text) => focused.Typed(text));
    }

    /// <summary>Call once a frame: objects come and go even under resting pointers.</summary>
    internal void Update()
    {
        for (var i = 0; i < fingers.Count; i++)
        {
            var finger = fingers[i];
            Look(finger);
            // A destroyed object would keep its whole scene in memory until the next press.
            if (finger.LastPressed is { IsGone: true })
                finger.LastPressed = null;
        }

        if (Focus is Behaviour { IsRunning: false })
            SetFocus(null);
    }

    /// <summary>
    /// Whether the player means what is under the pointer. False if it has only just appeared there, as when a page opens: the
    /// player can't have seen it yet, or is still double-clicking. For the exception, see <see cref="IPressHandler.IsQuick"/>.
    /// </summary>
    private bool IsMeant(Finger finger) =>
        finger.Target == finger.LastPressed
        || stage.Clock.RealNow - finger.ArrivedAt >= (IsInRow(finger) ? DoubleClickSeconds : GlanceSeconds)
        || finger.WasQuick && IsQuick(finger.Target);

    private bool IsInRow(Finger finger) => stage.Clock.RealNow - finger.LastPressedAt < DoubleClickSeconds;

    private bool IsQuick(SceneObject? target) =>
        target != null && handlers.AskAll(target, 0, static (IPressHandler handler, int _) => handler.IsQuick);

    private void PressDown(Finger finger)
    {
        var target = handlers.Nearest<IPressHandler>(finger.Hit);
        finger.Pressed = target;
        // Pressing nothing can't start a double click.
        if (target == null)
            return;
        finger.LastPressed = target;
        finger.LastPressedAt = stage.Clock.RealNow;
        finger.WasQuick = IsQuick(target);
        handlers.TellAll(target, finger.Pointer,
            static (IPressHandler handler, PointerEvent pointer) => handler.Pressed(pointer));
    }

    private Finger Move(int id, Vector2 at)
    {
        var index = 0;
        while (index < fingers.Count && fingers[index].Pointer.Id != id)
            index++;
        if (index == fingers.Count)
            fingers.Add(new Finger(new PointerEvent(id) { Position = at }));

        var finger = fingers[index];
        finger.Pointer.Delta = at - finger.Pointer.Position;
        finger.Pointer.Position = at;
        finger.IsLifted = false;
        Look(finger);
        return finger;
    }

    private void Look(Finger finger)
    {
        var at = finger.Pointer.Position;
        finger.Over = HitTest.At(stage.Root, at);
        if (!finger.IsLifted)
            Hover(finger, handlers.Nearest<IHoverHandler>(finger.Over));

        var hasMoved = Vector2.Distance(at, finger.RestsAt) >= DragThreshold * stage.Screen.Step;
        if (hasMoved)
            finger.RestsAt = at;
        var target = handlers.Nearest<IPressHandler>(at == finger.RestsAt ? finger.Over : HitTest.At(stage.Root, finger.RestsAt));
        if (hasMoved)
            finger.ArrivedAt = double.NegativeInfinity;
        else if (target != finger.Target)
            finger.ArrivedAt = stage.Clock.RealNow;
        finger.Target = target;
    }

    private void Hover(Finger finger, SceneObject? next)
    {
        if (finger.Hovered == next)
            return;
        var last = finger.Hovered;
        finger.Hovered = next;
        handlers.TellAll(last, finger.Pointer, static (IHoverHandler handler, PointerEvent pointer) => handler.Left(pointer));
        handlers.TellAll(next, finger.Pointer, static (IHoverHandler handler, PointerEvent pointer) => handler.Entered(pointer));
    }

    private void TryToDrag(Finger finger)
    {
        var pointer = finger.Pointer;
        var pull = (pointer.Position - pointer.PressedAt) / (DragThreshold * stage.Screen.Step);
        if (pull.LengthSquared() < 1)
            return;
        var dragged = finger.Hit;
        while (dragged != null
            && !handlers.AskAll(dragged, pull, static (IDragHandler handler, Vector2 pull) => handler.Follows(pull)))
            dragged = dragged.Parent;
        if (dragged == null)
            return;

        pointer.IsDragging = true;
        finger.Dragged = dragged;
        if (finger.Pressed != dragged)
        {
            var pressed = finger.Pressed;
            finger.Pressed = null;
            handlers.TellAll(pressed, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.Released(pointer));
        }

        handlers.TellAll(dragged, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.DragBegan(pointer));
    }

    /// <summary>Notifies the holder of the focus and, if it's a widget, its components too.</summary>
    private void TellOfFocus(IFocusable holder, Action<IFocusable, int> news)
    {
        // TellAll skips a widget that is being disabled.
        if (holder is not SceneObject { IsRunning: true })
            handlers.Tell(holder, 0, news);
        handlers.TellAll(holder as SceneObject, 0, news);
    }

    private static bool TakesFocusFrom(SceneObject focused, SceneObject? pressed)
    {
        for (var at = pressed; at != null; at = at.Parent)
            if (at == focused || at is Widget { LeavesFocus: true })
                return false;
        return true;
    }

    private void MoveFocus(int step)
    {
        if (FocusOrder.Next(stage.Root, Focus, step) is not { } next)
            return;
        SetFocus(next);
        next.Parent?.GetUpwards<ScrollView>()?.Reveal(next);
    }

    private void Raise<T>(Action<T>? listeners, T news)
    {
        if (listeners != null)
            handlers.Tell(listeners, news, static (listeners, news) => listeners(news));
    }

    private bool PressBackKey()
    {
        foreach (var key in stage.Root.All<BackKey>().Reverse())
            if (key.IsRunning && handlers.Ask(key, 0, static (key, _) => key.Press()))
                return true;
        return false;
    }

    private sealed class Finger(PointerEvent pointer)
    {
        public readonly PointerEvent Pointer = pointer;

        public bool IsLifted;

        /// <summary>The object under the pointer, and the nearest one that handles hovering.</summary>
        public SceneObject? Over, Hovered;

        /// <summary>The object that was hit, and those that handle the press and the drag.</summary>
        public SceneObject? Hit, Pressed, Dragged;

        /// <summary>Where the pointer rests; trembling does not count.</summary>
        public Vector2 RestsAt = new(float.NegativeInfinity);

        /// <summary>What would get a press where the pointer rests.</summary>
        public SceneObject? Target;

        /// <summary>When the target appeared under the resting pointer.</summary>
        public double ArrivedAt = double.NegativeInfinity;

        /// <summary>The last object that got a press, kept after the release.</summary>
        public SceneObject? LastPressed;

        public double LastPressedAt = double.NegativeInfinity;

        public bool WasQuick;
    }
}
