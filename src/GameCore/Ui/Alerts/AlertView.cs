namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>An alert on the screen, which darkens and blocks everything behind it.</summary>
public sealed class AlertView : Widget
{
    private const float Seconds = 0.2f;

    private readonly Action<AlertView> released;
    private readonly Shade shade = new();
    private readonly BackKey backKey;
    private Alert page;
    private AlertFrame frame;
    private bool isAnswered;

    /// <param name="released">Called when this alert is answered or destroyed, so that the next one can be shown.</param>
    internal AlertView(Alert alert, Action<AlertView> released)
    {
        Alert = alert;
        page = alert;
        this.released = released;
        Anchor = Anchor.Fill;
        Add(shade);
        frame = Add(CreateFrame());
        AddComponent(backKey = new BackKey(() =>
        {
            if (page.BackAnswer is { } answer)
                Choose(answer);
        }));
    }

    public Alert Alert { get; }

    internal bool HasSteppedAside { get; private set; }

    /// <summary>How far down the frame must slide to be out of sight, whatever the window's shape.</summary>
    private float Below => GetUpwards<Canvas>()!.Visible.Height;

    /// <summary>Ends the alert with this answer. Any further answer is ignored.</summary>
    public void Close(Block? chosen = null)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        IsHitTestVisible = false;
        shade.FadeTo(0, Seconds).InRealTime();
        frame.SlideToY(-Below, Seconds).With(Ease.InQuad).InRealTime().OnEnd(Destroy);
        Stage.Sound.Play(Sounds.PanelClose);
        chosen.SafeInvoke();
        released(this);
    }

    /// <summary>Hides the alert for a while, to let the player pay for something. Only payment alerts can open then.</summary>
    public void StepAside() => SetPresent(false);

    public void ComeBack() => SetPresent(true);

    protected override void OnCreated()
    {
        shade.Alpha = 0;
        frame.Position = new Vector2(0, -Below);
        shade.FadeTo(1, Seconds).InRealTime();
        frame.SlideToY(0, Seconds).InRealTime();
        Stage.Sound.Play(Sounds.PanelOpen);
    }

    protected override void OnDestroyed() => released(this);

    private AlertFrame CreateFrame() => new(page.Icon, page.Title, page.Message)
    {
        Content = page.Content?.Invoke(this),
        Answers = [.. page.Answers.Select(answer => new Button(answer.Text, () => Choose(answer)) { Look = answer.Look })],
    };

    private void Choose(AlertButton answer)
    {
        if (answer.Handler != null && !isAnswered)
            answer.Handler(this);
        else if (answer.Next == null)
            Close(answer.Chosen);
        else if (!isAnswered)
            TurnTo(answer.Next);
    }

    private void SetPresent(bool isPresent)
    {
        HasSteppedAside = !isPresent;
        IsHitTestVisible = backKey.Enabled = isPresent;
        this.KillTweens();
        this.FadeTo(isPresent ? 1 : 0, Seconds).InRealTime();
    }

    private void TurnTo(Alert next)
    {
        var last = frame;
        last.IsHitTestVisible = false;
        last.FadeTo(0, Seconds).InRealTime().OnEnd(last.Destroy);
        page = next;
        frame = Add(CreateFrame());
        frame.Alpha = 0;
        frame.FadeTo(1, Seconds).InRealTime();
    }
}
