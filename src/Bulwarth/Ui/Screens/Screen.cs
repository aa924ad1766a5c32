namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>
/// A modal screen over the city or over a battle. Its <see cref="ScreenSystem"/> makes it once and keeps it; it rests while it is
/// hidden and brings itself up to date in <see cref="Show"/>. A screen that leads to another is handed an action for that.
/// </summary>
public abstract class Screen : Widget, IBackPressListener
{
    /// <summary>
    /// A screen that opens by itself takes no money for so long: the player may be clicking at what lay there before.
    /// </summary>
    protected const float SurpriseSeconds = 1;

    private const float FadeSeconds = 0.15f;

    /// <summary>Nobody sees a screen as faint as this, but it is drawn and so asks for its pictures.</summary>
    private const float Faint = 0.01f;

    /// <summary>Lies over a screen that comes or goes: neither its buttons nor those behind it get a click or a key.</summary>
    private readonly Widget cover = new()
    {
        Anchor = Anchor.Fill, IsHitTarget = true, HitShape = static _ => true, Active = false,
    };

    protected Screen()
    {
        Anchor = Anchor.Fill;
        Active = false;
        Children = [new Shade(), cover];
        AddComponent(new BackPressListening(this));
    }

    public abstract ScreenType Type { get; }

    /// <summary>Called each time it hides.</summary>
    public Block? OnHide { get; set; }

    public bool IsShown { get; private set; }

    /// <summary>Null where the player can only choose among answers.</summary>
    public RoundButton? CloseButton => Content switch
    {
        Room room => room.CloseButton,
        Panel panel => panel.CloseButton,
        _ => null,
    };

    /// <summary>What it shows, in front of the shade. New content replaces the old.</summary>
    protected Widget Content
    {
        get;
        set
        {
            field?.Destroy();
            field = Add(value);
        }
    } = null!;

    public virtual void Show()
    {
        // One that is just fading away begins anew.
        Active = false;
        IsShown = true;
        Active = true;
        this.KillTweens();
        Appear().Forget();
        Stage.Sound.Play(Sounds.PanelOpen);
        (Parent as ScreenSystem)?.Report(this);
    }

    /// <summary>The game goes on at once; the picture takes a moment to fade.</summary>
    public virtual void Hide()
    {
        if (!IsShown)
            return;
        IsShown = false;
        Cover();
        this.KillTweens();
        this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(() => Active = false);
        Stage.Sound.Play(Sounds.PanelClose);
        (Parent as ScreenSystem)?.Report(this);
        // Last, as it may show this screen again.
        OnHide.SafeInvoke();
    }

    public bool OnBackPress() => !IsShown || HandleBackPress();

    /// <summary>The player sees it in full, and it takes clicks from now on.</summary>
    protected virtual void OnAppeared() { }

    /// <returns>Whether it had a use for the back key.</returns>
    protected virtual bool HandleBackPress()
    {
        Hide();
        return true;
    }

    private void Cover()
    {
        cover.Active = true;
        cover.BringToFront();
    }

    /// <summary>Waits until all of its pictures are drawn, while the scene behind it goes on.</summary>
    private async Task Appear()
    {
        (Alpha, Content.Scale) = (Faint, new Vector2(0.85f));
        Cover();
        do
            await WaitFor(Wait.EndOfFrame);
        while (IsShown && Stage.LacksPictures);
        if (!IsShown)
            return;

        Content.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
        this.FadeTo(1, FadeSeconds).InRealTime().OnEnd(() =>
        {
            cover.Active = false;
            OnAppeared();
        });
    }
}
