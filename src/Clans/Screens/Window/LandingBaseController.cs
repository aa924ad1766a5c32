namespace Tarrowind.Clans.Screens.Window;

/// <summary>A part of a panel that fades in and out.</summary>
public abstract class LandingBaseController() : Fader(seconds: 0.3f)
{
    /// <summary>Covers the whole paper of the surrounding frame, and blocks taps on everything below.</summary>
    protected void CoverFrame()
    {
        Floating = true;
        Anchor = Anchor.Fill;
        Margins = Panel.Inside;
        IsHitTarget = true;
    }
}

/// <summary>Covers a panel while something loads. Appears with the first requester, and disappears with the last.</summary>
public sealed class LoaderController : LandingBaseController
{
    private readonly HashSet<object> requesters = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<object, Tween> delayed = new(ReferenceEqualityComparer.Instance);

    public LoaderController()
    {
        CoverFrame();
        Add(new Spinner { Scale = new Vector2(1.4f) });
    }

    public void Show(object requester)
    {
        CancelDelay(requester);
        requesters.Add(requester);
        Fade(true);
    }

    public void Hide(object requester)
    {
        CancelDelay(requester);
        requesters.Remove(requester);
        Fade(requesters.Count > 0);
    }

    /// <summary>Shows the loader after some seconds, unless the requester is done by then.</summary>
    public void ShowAfterDelay(object requester, float delay)
    {
        if (IsShown)
            Show(requester);
        else if (!IsGone && !delayed.ContainsKey(requester))
            delayed[requester] = Parent!.Later(delay, () => Show(requester)).InRealTime();
    }

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Paper.WithAlpha(0.8f), 8);

    private void CancelDelay(object requester)
    {
        if (delayed.Remove(requester, out var wait))
            wait.Kill();
    }
}

/// <summary>Covers a panel with an error message and the buttons to retry and to close.</summary>
public sealed class ErrorController : LandingBaseController
{
    private readonly Label errorDescription = new() { Style = Theme.Text, Align = Align.Center, MaxWidth = 260 };
    private readonly Button repeatButton;
    private readonly Row buttons;
    private Block? repeatBlock;

    public ErrorController(Action close)
    {
        CoverFrame();
        Spacing = Theme.Gap;
        Children =
        [
            new Picture(Sprites.Icons.Cloud) { Width = 64 },
            new Label(Texts.ClansErrorCommonTitle) { Style = Theme.Heading },
            errorDescription,
            buttons = new Row
            {
                Spacing = Theme.WideGap, Padding = new Insets(0, Theme.Gap, 0, 0),
                Children =
                [
                    new Button(Texts.ClansUiClose, close) { Look = ButtonLook.Neutral, Height = 38 },
                    repeatButton = new Button(Texts.ClansUiRetry, Repeat) { Icon = Sprites.Icons.Refresh, Height = 38 },
                ],
            },
        ];
    }

    /// <param name="repeat">Null hides the retry button.</param>
    public void Show(Phrase message, Block? repeat)
    {
        errorDescription.Text = message;
        repeatBlock = repeat;
        repeatButton.Active = repeat != null;
        buttons.Interactable = true;
        Fade(true);
    }

    public void Hide()
    {
        repeatBlock = null;
        Fade(false);
    }

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Paper, 8);

    private void Repeat()
    {
        buttons.Interactable = false;
        repeatBlock.SafeInvoke();
    }
}
