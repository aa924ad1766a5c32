namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// Shows only the top of its content or, rolled down, all of it. A button at the bottom switches. Starts rolled up.
/// </summary>
public class RollableItem : Widget
{
    private const float RollSeconds = 0.3f, FadeSeconds = 0.1f, FadeDelay = 0.15f;

    private readonly Widget content;
    private readonly float unrolledHeight;
    private readonly RoundButton rolldownButton, rollupButton;

    /// <param name="content">When rolled down, the item is as tall as this.</param>
    /// <param name="unrolledHeight">The height when rolled up.</param>
    public RollableItem(Widget content, float unrolledHeight)
    {
        this.content = content;
        this.unrolledHeight = unrolledHeight;
        Size = new Vector2(content.Width, unrolledHeight);
        content.Anchor = Anchor.Top;
        content.Position = Vector2.Zero;
        Children =
        [
            new Widget { Anchor = Anchor.Fill, Floating = true, Clips = true, Children = [content] },
            rolldownButton = RollButton(isRollup: false),
            rollupButton = RollButton(isRollup: true),
        ];
        rollupButton.Active = false;
    }

    /// <summary>The state that a button or <see cref="SetRollup"/> last set, even while still rolling.</summary>
    public bool IsRolledUp { get; private set; } = true;

    public void SetRollup(bool isRollup, bool force = false)
    {
        if (isRollup == IsRolledUp && !force)
            return;

        IsRolledUp = isRollup;
        if (isRollup)
            RollUp();
        else
            RollDown();
    }

    public void RollDown()
    {
        RollTo(content.Height);
        rolldownButton.FadeTo(0, FadeSeconds).InRealTime()
            .OnEnd(() =>
            {
                rolldownButton.Active = false;
                rollupButton.Active = true;
            });
    }

    public void RollUp()
    {
        RollTo(unrolledHeight);
        rolldownButton.Active = true;
        rollupButton.Active = false;
        rolldownButton.FadeTo(1, RollSeconds).After(FadeDelay).With(Ease.OutQuad).InRealTime();
    }

    protected override void OnDisabled() => CancelTweenAnimations();

    private RoundButton RollButton(bool isRollup) => new(Sprites.Icons.Up, () => SetRollup(isRollup, force: true))
    {
        Look = ButtonLook.SmallRoundWood, Floating = true, Anchor = Anchor.Bottom.Astride,
        Scale = new Vector2(1, isRollup ? 1 : -1),
    };

    private void RollTo(float height)
    {
        CancelTweenAnimations();
        this.Change(() => Height, value => Height = value, height, RollSeconds).With(Ease.OutQuad).InRealTime();
    }

    private void CancelTweenAnimations()
    {
        this.KillTweens();
        rolldownButton.KillTweens();
    }
}
