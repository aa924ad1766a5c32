/*
 * Builds one floating, initially inactive bubble and reuses it: each ShowHint call replaces the
 * text and restarts a chain of real-time tweens that ends by deactivating the widget.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A speech bubble below the widget that it explains. It fades in, stays for two seconds, and fades out.</summary>
public sealed class HintController : Widget
{
    private const float AnimationTime = 0.3f, DelayTime = 2;

    private readonly Label hintText = new() { Style = new TextStyle(12, Weight.Black) { Color = Theme.Ink } };

    public HintController()
    {
        Floating = true;
        Active = false;
        var tip = new Picture(Sprites.Kit.TooltipTip)
        {
            Floating = true, Anchor = Anchor.TopRight with { Pivot = new Vector2(0.5f, 1) }, Position = new Vector2(-40, -3),
            Rotation = 180,
        };
        Add(new Row
        {
            Background = Sprites.Kit.Tooltip, Height = 30, Padding = new Insets(12, 0, 12, 0), Children = [tip, hintText],
        });
    }

    public void ShowHint(Phrase text)
    {
        // Without this, the chain of an earlier hint could fade out and deactivate the bubble
        // while the new text is showing.
        this.KillTweens();
        hintText.Text = text;
        Alpha = 0;
        Active = true;
        // The fade-out is created when the fade-in ends, so a hint takes 0.3 + 2 + 0.3 = 2.6
        // seconds.
        this.FadeTo(1, AnimationTime).With(Ease.InOutQuad).InRealTime().OnEnd(() =>
            this.FadeTo(0, AnimationTime).With(Ease.InOutQuad).After(DelayTime).InRealTime().OnEnd(() => Active = false));
    }
}
