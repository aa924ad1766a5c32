namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>What a busy button does after its spinner has turned into a tick or cross.</summary>
public enum OnStoppedBehaviour
{
    /// <summary>The button is hidden, as there is nothing more to do with it.</summary>
    Hide = 0,

    /// <summary>The tick or cross stays.</summary>
    ShowIndicator = 1,

    /// <summary>Its content comes back, and it can be clicked again.</summary>
    Reset = 2,
}

/// <summary>
/// The base of buttons with a face: it moves down while pressed, carries the content, and makes a sound when tapped.
/// </summary>
public abstract class FaceButton : Clickable
{
    /// <summary>How far the face is above the button's middle, due to the lip below it, and how far a press moves it.</summary>
    private const float Raised = 2, Travel = 3;

    private const float FadeSeconds = 0.12f, MarkSeconds = 0.6f;

    private readonly Picture face = new() { Anchor = Anchor.Fill };
    private ButtonLook look;
    private Spinner? spinner;
    private Picture? mark;

    protected FaceButton(ButtonLook look, Action? clicked) : base(clicked)
    {
        this.look = look;
        Sound = Sounds.Tap;
        Add(face);
        Add(Content);
    }

    public ButtonLook Look
    {
        get => look;
        set
        {
            look = value;
            ShowState();
        }
    }

    /// <summary>Waits for an answer: shows a spinner and ignores clicks.</summary>
    public bool IsBusy
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            mark?.Destroy();
            mark = null;
            spinner ??= Add(new Spinner { Tint = Color.White, Position = new Vector2(0, Raised) });
            spinner.Active = value;
            Content.KillTweens();
            if (IsRunning)
                Content.FadeTo(value ? 0 : 1, FadeSeconds).InRealTime();
            else
                Content.Alpha = value ? 0 : 1;
            ShowState();
        }
    }

    /// <summary>Ends the wait, and shows a tick or a cross for a moment.</summary>
    /// <param name="succeeded">Whether to show the tick.</param>
    /// <param name="seen">Called after the tick or cross, unless the button has been destroyed or reset by then.</param>
    /// <param name="behaviour">What the button does after the tick or cross.</param>
    /// <param name="pauseTime">Seconds to keep the spinner, so that it doesn't flicker if the answer comes at once.</param>
    public void EndBusy(
        bool succeeded, Action? seen = null, OnStoppedBehaviour behaviour = OnStoppedBehaviour.Reset, float pauseTime = 0)
    {
        if (!IsBusy || mark != null || IsGone)
            return;
        mark = Add(new Picture(succeeded ? Sprites.Icons.TickWhite : Sprites.Icons.Close)
        {
            Width = Height * 0.6f, Position = Content.Position, Alpha = 0,
        });
        var ending = mark.Sequence().Pause(pauseTime).Then(() => spinner!.Active = false).Then(mark.FadeTo(1, FadeSeconds))
            .Pause(MarkSeconds);
        if (behaviour == OnStoppedBehaviour.Hide)
            ending.Then(this.FadeTo(0, FadeSeconds));
        ending.Then(() =>
        {
            if (behaviour == OnStoppedBehaviour.Hide)
            {
                Active = false;
                Alpha = 1;
            }
            if (behaviour != OnStoppedBehaviour.ShowIndicator)
                IsBusy = false;
            seen?.Invoke();
        }).InRealTime();
    }

    /// <summary>Holds what is on the button's face, and moves with it.</summary>
    protected Row Content { get; } = new() { Anchor = Anchor.Fill, Position = new Vector2(0, Raised) };

    /// <summary>Opacity of the pictures on the face, which fade while the button is disabled.</summary>
    protected float IconAlpha => State == ControlState.Disabled ? 0.55f : 1;

    protected override void ShowState(ControlState state)
    {
        var shown = IsBusy ? ControlState.Normal : state;
        face.Sprite = look.In(shown);
        Content.Position = new Vector2(0, shown == ControlState.Pressed ? Raised - Travel : Raised);
    }

    protected override void OnClicked()
    {
        if (!IsBusy)
            base.OnClicked();
    }

    /// <summary>Capitals in the style for the button's current state.</summary>
    protected TextStyle Letters(float size)
    {
        var style = State == ControlState.Disabled ? Theme.Disabled(size)
            : look == ButtonLook.TooDear ? new TextStyle(size, Weight.Black) { Color = Theme.Ink }
            : Theme.Bright(size);
        return style with { Case = LetterCase.Capitals };
    }
}
