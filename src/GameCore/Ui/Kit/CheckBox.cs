namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A check box with a text. In a group, where only one can be chosen, it is a round radio button.</summary>
public sealed class CheckBox : Toggle
{
    private readonly Picture mark = new();

    public CheckBox(Phrase text)
    {
        Sound = Sounds.Tap;
        var label = new Label(text) { Style = new TextStyle(13) { Color = Theme.Ink } };
        Add(new Row { Anchor = Anchor.Fill, Align = Align.Left, Spacing = 8, Children = [mark, label] });
    }

    protected override void ShowState(ControlState state)
    {
        mark.Sprite = (Group != null, IsOn) switch
        {
            (false, false) => Sprites.Kit.CheckOff,
            (false, true) => Sprites.Kit.CheckOn,
            (true, false) => Sprites.Kit.RadioOff,
            (true, true) => Sprites.Kit.RadioOn,
        };
        Alpha = state == ControlState.Disabled ? 0.5f : 1;
    }
}
