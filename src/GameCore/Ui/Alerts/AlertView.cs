using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>An alert on the screen, with everything behind it in shade and out of reach.</summary>
internal sealed class AlertView : Widget
{
    private const float FadeSeconds = 0.2f;

    private readonly Action gone;
    private readonly AlertFrame frame;
    private bool isAnswered;

    /// <param name="gone">Called once, when the next alert may come: also when this one's place is destroyed with it.</param>
    public AlertView(Alert alert, Action gone)
    {
        (Alert, this.gone) = (alert, gone);
        Anchor = Anchor.Fill;
        Add(new Shade());
        Add(frame = new AlertFrame(alert.Icon, alert.Title, alert.Message)
        {
            Answers = [.. alert.Answers.Select(answer => new Button(answer.Text, () => Choose(answer)) { Look = answer.Look, Height = Theme.SmallButton })],
        });
        AddComponent(new BackKey(() =>
        {
            if (alert.BackAnswer is { } answer)
                Choose(answer);
        }));
    }

    public Alert Alert { get; }

    protected override void OnCreated()
    {
        Alpha = 0;
        this.FadeTo(1, FadeSeconds).InRealTime();
        frame.Scale = new Vector2(0.85f);
        frame.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
        Stage.Sound.Play(Sounds.PanelOpen);
    }

    protected override void OnDestroyed() => gone();

    private void Choose(Answer answer)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(Destroy);
        answer.Chosen.SafeInvoke();
    }
}
