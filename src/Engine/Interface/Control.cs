namespace Tarrowind.Engine.Interface;

public enum ControlState
{
    Normal,

    /// <summary>The mouse is over the control.</summary>
    Hovered,

    /// <summary>A pointer is down on the control and has not slid off.</summary>
    Pressed,

    /// <summary>The control has the keyboard focus.</summary>
    Selected,

    /// <summary>The control, or something that contains it, is not interactable.</summary>
    Disabled,
}

/// <summary>The base of widgets that take clicks or keys and look different in each <see cref="ControlState"/>.</summary>
public abstract class Control : Widget, IPressHandler, IHoverHandler, IFocusable, ILateUpdate
{
    private PointerEvent? over;
    private ControlState shown;
    private bool clicks;

    protected Control() => IsHitTarget = true;

    public ControlState State =>
        !IsInteractable ? ControlState.Disabled
        : Press != null && Press == over ? ControlState.Pressed
        : StageOrNone?.Input.Focus == this ? ControlState.Selected
        : over is { IsDown: false } ? ControlState.Hovered
        : ControlState.Normal;

    /// <summary>The pointer that is pressing the control, if any.</summary>
    protected PointerEvent? Press { get; private set; }

    void IPressHandler.Pressed(PointerEvent pointer)
    {
        Press = pointer;
        clicks = true;
        OnPressed(pointer);
    }

    void IPressHandler.Released(PointerEvent pointer)
    {
        Press = null;
        OnReleased(pointer);
    }

    void IPressHandler.Clicked(PointerEvent pointer)
    {
        if (clicks && IsInteractable)
            OnClicked();
    }

    void IHoverHandler.Entered(PointerEvent pointer) => over = pointer;

    void IHoverHandler.Left(PointerEvent pointer)
    {
        if (over == pointer)
            over = null;
    }

    bool IFocusable.KeyPressed(KeyPress press) => IsInteractable && OnKey(press);

    public virtual void LateUpdate()
    {
        if (State != shown)
            ShowState();
    }

    /// <summary>
    /// Makes everything that the control shows match its state and data. Called at the start and after every change.
    /// </summary>
    protected virtual void ShowState(ControlState state) { }

    /// <summary>Updates the look. Call it when something visible other than the state has changed.</summary>
    protected void ShowState()
    {
        if (!IsRunning)
            return;
        shown = State;
        ShowState(shown);
    }

    protected virtual void OnPressed(PointerEvent pointer) { }

    /// <summary>Called when a press ends. The pointer may still be down, if it has begun to drag something else.</summary>
    protected virtual void OnReleased(PointerEvent pointer) { }

    /// <summary>Called when a pointer, a key or code clicks the control, but never while it is disabled.</summary>
    protected virtual void OnClicked() { }

    /// <summary>Returns whether the control has handled the key.</summary>
    protected virtual bool OnKey(KeyPress press) => false;

    protected override void OnEnabled() => ShowState();

    protected override void OnDisabled()
    {
        over = null;
        Press = null;
        SpendPress();
        if (Stage.Input.Focus == this)
            Stage.Input.SetFocus(null);
    }

    /// <summary>Marks the current press as used: no click follows when it ends.</summary>
    protected void SpendPress() => clicks = false;
}
