namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>One page of a stack. It comes in from the right, over the page before it, and leaves the same way.</summary>
public abstract class Fragment : Widget, IBackPressListener
{
    private const float SlideSeconds = 0.2f;

    /// <summary>The page closes when it is dragged further than this fraction of its width.</summary>
    private const float CloseDragCoefficient = 0.5f;

    /// <summary>
    /// The back button returns to the previous page or panel, and is hidden if there is none. The close button closes all pages.
    /// </summary>
    private readonly RoundButton backButton, closeButton;

    private FragmentLoaderController? loader;
    private FragmentErrorController? error;
    private bool isLeaving;

    protected Fragment(Phrase title)
    {
        // Blocks taps on the pages behind it, even outside its own rectangle.
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        HitShape = static _ => true;
        AddComponent(new BackPressListening(this));
        Frame = Add(new Panel(title));
        Frame.Ribbon.IsHitTarget = true;
        Frame.Ribbon.AddComponent(new FragmentGrip(this));
        backButton = Frame.Add(new RoundButton(Sprites.Icons.Back, () => OnBackPress())
        {
            Floating = true, Anchor = Anchor.TopLeft.Astride, Position = new Vector2(9, -9),
        });
        closeButton = Frame.Add(new RoundButton(Sprites.Icons.Close, () =>
        {
            // The first page has no back button, so its close button first goes back within the page.
            if (IsFirst)
                OnBackPress();
            else
                CloseAllRequest();
        })
        {
            Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-9, -9),
        });
    }

    /// <summary>Unique among the pages of a stack.</summary>
    public abstract int FragmentId { get; }

    public FragmentsController FragmentsController { get; internal set; } = null!;

    /// <summary>The page's wooden frame, which fits around the content added to it.</summary>
    protected Panel Frame { get; }

    /// <summary>How far the page has slid out: 0 is in place, 1 is out of sight.</summary>
    internal float Aside => Position.X / Width;

    internal bool IsFirst
    {
        get => !backButton.Active;
        set => backButton.Active = !value;
    }

    public void CloseRequest() => FragmentsController.Close(this);

    public void CloseAllRequest()
    {
        if (!isLeaving)
            FragmentsController.CloseAll();
    }

    /// <summary>Goes back within the page if it can; otherwise closes the page.</summary>
    public bool OnBackPress()
    {
        if (!isLeaving && !BackRequest())
            CloseRequest();
        return true;
    }

    /// <summary>Covers the page until <see cref="HideLoader"/>. A loader that is already shown keeps its title.</summary>
    public void ShowLoader(Phrase title) => (loader ??= Cover(new FragmentLoaderController())).Show(title);

    public void HideLoader() => loader?.Hide();

    /// <summary>Covers the page with an error message. Changes nothing if one is already shown.</summary>
    /// <param name="repeatBlock">Tries again.</param>
    public void ShowError(Block repeatBlock) =>
        ShowError(repeatBlock, Texts.ClansErrorCommonTitle, Texts.ClansErrorCommonDescription);

    public void ShowError(Block repeatBlock, Phrase title, Phrase message) =>
        (error ??= Cover(new FragmentErrorController())).Show(repeatBlock, title, message);

    /// <returns>Whether an error was shown.</returns>
    public bool HideError()
    {
        var wasShown = error?.IsShown ?? false;
        error?.Hide();
        return wasShown;
    }

    internal void OnDrag(float delta)
    {
        if (isLeaving)
            return;
        this.KillTweens();
        Position = Position with { X = Math.Clamp(delta, 0, Width) };
    }

    internal void OnEndDrag(float delta)
    {
        if (delta > Width * CloseDragCoefficient)
            CloseRequest();
        else
            SlideIn();
    }

    /// <summary>Slides the page out and destroys it. Remove it from its stack first.</summary>
    internal void Leave()
    {
        isLeaving = true;
        if (!IsRunning)
        {
            Destroy();
            return;
        }

        this.SlideToX(Width, SlideSeconds).With(Ease.InQuad).InRealTime().OnEnd(Destroy);
        Stage.Sound.Play(Sounds.PanelClose);
    }

    /// <summary>Called when the page in front of this one has closed.</summary>
    protected internal virtual void OnFocus() { }

    /// <summary>Called when another page opens in front of this one.</summary>
    protected internal virtual void LostFocus() { }

    /// <returns>Whether the page went back within itself, out of a search for instance, and stays open.</returns>
    protected virtual bool BackRequest() => false;

    protected override void OnCreated()
    {
        Position = Position with { X = Width };
        Stage.Sound.Play(Sounds.PanelOpen);
    }

    protected override void OnEnabled() => SlideIn();

    private T Cover<T>(T cover) where T : FragmentCover
    {
        Frame.Add(cover);
        Frame.Ribbon.BringToFront();
        backButton.BringToFront();
        closeButton.BringToFront();
        return cover;
    }

    private void SlideIn()
    {
        if (!isLeaving)
            this.SlideToX(0, SlideSeconds).InRealTime();
    }
}
