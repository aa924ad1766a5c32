namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Shows only the top of its content until it is rolled down. The content gets this widget's width.</summary>
public sealed class SimpleContentRolldown : Widget
{
    private const float RollSeconds = 0.2f;

    private readonly Widget content;
    private readonly float closedHeight;
    private bool isTogglePending;

    public SimpleContentRolldown(Widget content, float closedHeight)
    {
        this.content = content;
        this.closedHeight = closedHeight;
        Height = closedHeight;
        Clips = true;
        content.Floating = true;
        content.Anchor = Anchor.FillTop;
        Add(content);
    }

    /// <summary>Raised when a roll ends; true if the content is now open.</summary>
    public event Block<bool>? OnRollEnds;

    public bool Opened { get; private set; }

    /// <param name="force">
    /// True skips the animation. False starts the roll at the end of the frame, and ignores further such calls until then.
    /// </param>
    public void ToggleRoll(bool force)
    {
        if (force || !IsRunning)
        {
            Height = Flip();
            OnRollEnds.SafeInvoke(Opened);
        }
        else if (!isTogglePending)
        {
            isTogglePending = true;
            Roll().Forget();
        }
    }

    protected override void OnDisabled() => isTogglePending = false;

    private async Task Roll()
    {
        await WaitFor(Wait.EndOfFrame);
        if (!isTogglePending)
            return;

        this.Change(() => Height, height => Height = height, Flip(), RollSeconds)
            .With(Ease.OutQuad).InRealTime().OnEnd(() => OnRollEnds.SafeInvoke(Opened));
    }

    /// <returns>The height for the new state.</returns>
    private float Flip()
    {
        this.KillTweens();
        Opened = !Opened;
        isTogglePending = false;
        return Opened ? MathF.Max(content.Height, closedHeight) : closedHeight;
    }
}
