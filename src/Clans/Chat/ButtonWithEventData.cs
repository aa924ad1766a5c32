namespace Tarrowind.Clans.Chat;

/// <summary>Makes its widget answer a click with the place of it on the device screen, where a menu can open.</summary>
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

    /// <summary>A list takes away its widgets to give them other items.</summary>
    protected override void OnDisabled() => isPressed = false;
}
