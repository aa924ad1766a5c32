namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Shows the top of its content, and rolls down to all of it. The content is as wide as the rolldown.</summary>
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
        (content.Floating, content.Anchor) = (true, Anchor.FillTop);
        Add(content);
    }

    /// <summary>It has stopped moving: true when it is open.</summary>
    public event Block<bool>? OnRollEnds;

    public bool Opened { get; private set; }

    /// <param name="force">
    /// At once. Otherwise it begins with the end of the frame, and only once however often it is asked.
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

    /// <returns>The height that it is to have now.</returns>
    private float Flip()
    {
        this.KillTweens();
        (Opened, isTogglePending) = (!Opened, false);
        return Opened ? MathF.Max(content.Height, closedHeight) : closedHeight;
    }
}
