namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>An on/off switch whose change takes effect at once.</summary>
public sealed class Switch : Toggle
{
    private const float SlideSeconds = 0.12f;
    private const float KnobFromMiddle = 12;

    private readonly Picture track = new();
    private readonly Label word = new();
    private readonly Picture knob = new(Sprites.Kit.SwitchKnob);

    public Switch()
    {
        Sound = Sounds.Tap;
        Add(track);
        Add(word);
        Add(knob);
    }

    /// <summary>Shows "on" while it is off, and vice versa. For labels that say the opposite: "Mute" for sound.</summary>
    public bool IsInverse { get; init; }

    private bool LooksOn => IsOn != IsInverse;

    private float KnobPlace => LooksOn ? KnobFromMiddle : -KnobFromMiddle;

    protected override void OnEnabled()
    {
        knob.Position = new Vector2(KnobPlace, 0.6f);
        base.OnEnabled();
    }

    protected override void ShowState(ControlState state)
    {
        track.Sprite = state == ControlState.Disabled ? Sprites.Kit.SwitchDisabled
            : LooksOn ? Sprites.Kit.SwitchOn
            : Sprites.Kit.SwitchOff;
        word.Text = LooksOn ? Texts.SwitchOn : Texts.SwitchOff;
        word.Style = new TextStyle(9, Weight.Black) { Outline = Color.Hex(LooksOn ? 0x077A06u : 0x7B6A55u), OutlineWidth = 0.7f };
        word.Position = new Vector2(LooksOn ? -13 : 13, -0.6f);
        // Needed even if the knob is in place: after two changes within a frame, a tween is about to move it away.
        knob.KillTweens();
        if (knob.Position.X != KnobPlace)
            knob.SlideToX(KnobPlace, SlideSeconds).InRealTime();
    }
}
