namespace Tarrowind.Engine.Interface;

/// <summary>The base of all buttons. By itself, it is an invisible area to tap.</summary>
public class Clickable(Action? clicked = null) : Control
{
    private const float FirstRepeatSeconds = 0.4f;

    private float untilRepeat;

    /// <summary>Listeners are called in the order in which they were added.</summary>
    public event Action? Clicked = clicked;

    /// <summary>Clicks again and again while it is held down, as steppers do.</summary>
    public bool Repeats { get; init; }

    /// <summary>Played on every click.</summary>
    public SoundId? Sound { get; init; }

    /// <summary>Seconds between clicks while it is held down; null if it clicks only once.</summary>
    protected virtual float? RepeatSeconds => Repeats ? 0.08f : null;

    /// <summary>Acts like a click by the player. Does nothing while the button is disabled.</summary>
    public void Click()
    {
        if (IsInteractable)
            OnClicked();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (RepeatSeconds is not { } seconds)
            return;
        untilRepeat = State == ControlState.Pressed ? untilRepeat - Stage.Clock.RealDelta : FirstRepeatSeconds;
        if (untilRepeat > 0)
            return;
        untilRepeat += seconds;
        SpendPress();
        Click();
    }

    protected override void OnClicked()
    {
        if (Sound is { } sound)
            Stage.Sound.Play(sound);
        Clicked?.Invoke();
    }

    protected override bool OnKey(KeyPress press)
    {
        if (press.Key is not (Key.Enter or Key.Space))
            return false;
        if (RepeatSeconds != null || !press.IsRepeat)
            Click();
        return true;
    }
}
