namespace Tarrowind.Clans.Screens.Landing;

/// <summary>While an on-screen keyboard is up, a button that puts it away stands in place of the close button.</summary>
public sealed class FixedCloseKeyboardButton(Func<bool> isKeyboardVisible, Widget closeButton, Widget closeKeyboardButton)
    : Component, IUpdate
{
    public void Update() => closeButton.Active = !(closeKeyboardButton.Active = isKeyboardVisible());
}

/// <summary>A button that puts an on-screen keyboard away. It stays in its place when the keyboard lifts its parent.</summary>
public sealed class FloatingCloseKeyboardButton : Widget
{
    /// <summary>Until the parent has arrived.</summary>
    private const float AppearTime = 0.2f;

    private readonly RoundButton button;

    public FloatingCloseKeyboardButton(Action closeKeyboard) => button = Add(
        new RoundButton(Sprites.Clans.Icons.ArrowDown, closeKeyboard) { Look = ButtonLook.SmallRoundWood, Active = false });

    public void UpdatePosition(float verticalOffset)
    {
        this.KillTweens();
        if (verticalOffset <= 0)
        {
            button.Active = false;
            return;
        }

        button.Position = new Vector2(0, -verticalOffset);
        this.Later(AppearTime, () => button.Active = true).InRealTime();
    }
}
