namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A row of a list that answers a tap anywhere on it, and gives way under the finger.</summary>
public abstract class CardButton : Clickable
{
    private const float PressedScale = 0.985f;

    protected CardButton(float height) => (Height, Sound) = (height, Sounds.Tap);

    protected override void ShowState(ControlState state) =>
        Scale = new Vector2(state == ControlState.Pressed ? PressedScale : 1);
}
