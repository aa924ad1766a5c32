namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A line that fades in, stays for long enough to be read, and fades out.</summary>
public sealed class HintController : Widget
{
    private const float AnimationTime = 0.3f, DelayTime = 2;

    private readonly Label hintText = new() { Style = new TextStyle(11, Weight.Black) { Color = Theme.Cream } };

    public HintController()
    {
        (Floating, Active) = (true, false);
        Add(new Pill(Theme.Outline.WithAlpha(0.85f)) { Height = 22, Padding = new Borders(12, 0, 12, 0), Children = [hintText] });
    }

    public void ShowHint(Phrase text)
    {
        this.KillTweens();
        (hintText.Text, Alpha, Active) = (text, 0, true);
        this.FadeTo(1, AnimationTime).With(Ease.InOutQuad).InRealTime().OnEnd(() =>
            this.FadeTo(0, AnimationTime).With(Ease.InOutQuad).After(DelayTime).InRealTime().OnEnd(() => Active = false));
    }
}
