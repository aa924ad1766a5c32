namespace Tarrowind.Clans.Screens.Landing;

/// <summary>While the on-screen keyboard is open, replaces the close button with one that closes the keyboard.</summary>
public sealed class FixedCloseKeyboardButton(Func<bool> isKeyboardVisible, Widget closeButton, Widget closeKeyboardButton)
    : Component, IUpdate
{
    public void Update() => closeButton.Active = !(closeKeyboardButton.Active = isKeyboardVisible());
}

/// <summary>A button that closes the on-screen keyboard. It stays in place when the keyboard pushes its parent up.</summary>
public sealed class FloatingCloseKeyboardButton : Widget
{
    /// <summary>Seconds before the button appears, while the parent is still moving up.</summary>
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
