namespace Tarrowind.Clans.Chat;

/// <summary>Makes its widget clickable, and passes on the click's screen position, where a menu can open.</summary>
public sealed class ButtonWithEventData(Action<Vector2> clicked) : Component, IPressHandler
{
    private bool isPressed;

    void IPressHandler.Pressed(PointerEvent pointer) => isPressed = true;

    void IPressHandler.Clicked(PointerEvent pointer)
    {
        if (!isPressed || !((Widget)Object).IsInteractable)
            return;

        Stage.Sound.Play(Sounds.Tap);
        clicked(pointer.Position);
    }

    protected override void OnCreated() => ((Widget)Object).IsHitTarget = true;

    /// <summary>Forgets the press, as a list may reuse the widget for another item.</summary>
    protected override void OnDisabled() => isPressed = false;
}
