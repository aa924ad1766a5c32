namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A row that can be tapped anywhere, and shrinks slightly while pressed.</summary>
public abstract class CardButton : Clickable
{
    private const float PressedScale = 0.985f;

    protected CardButton(float height)
    {
        Height = height;
        Sound = Sounds.Tap;
    }

    protected override void ShowState(ControlState state) =>
        Scale = new Vector2(state == ControlState.Pressed ? PressedScale : 1);
}
