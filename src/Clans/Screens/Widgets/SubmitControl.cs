/*
 * Slides the button in or out together with a fade of the whole widget. Show and Hide filter out
 * needless calls, then Move records the target state and either jumps to it or animates in real
 * time.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Holds a screen's main button, and slides it out of sight while it isn't needed. Starts shown.</summary>
public sealed class SubmitControl : Widget
{
    private const float SlideSeconds = 0.2f;

    private bool showed = true;

    public SubmitControl(Button submitButton) => SubmitButton = Add(submitButton);

    public Button SubmitButton { get; }

    public void Show()
    {
        if (!showed)
            Move(true, force: false);
    }

    public void Hide(bool force)
    {
        // A forced hide passes even when already hidden, so it cuts short a slide still under way.
        if (showed || force)
            Move(false, force);
    }

    private void Move(bool isShown, bool force)
    {
        showed = isShown;
        IsHitTestVisible = isShown;
        // Stays active during the slide; a hide deactivates it only at the end.
        SubmitButton.Active = true;
        var (y, alpha) = isShown ? (0, 1) : (-SubmitButton.Height, 0);
        this.KillTweens();
        if (force || !IsRunning)
        {
            SubmitButton.Position = new Vector2(0, y);
            Alpha = alpha;
            SubmitButton.Active = isShown;
            return;
        }

        this.FadeTo(alpha, SlideSeconds).InRealTime();
        this.Change(() => SubmitButton.Position, at => SubmitButton.Position = at, new Vector2(0, y), SlideSeconds)
            .With(isShown ? Ease.OutQuad : Ease.InQuad).InRealTime().OnEnd(() => SubmitButton.Active = isShown);
    }
}
