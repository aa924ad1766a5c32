namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>
/// A modal screen over the city or over a battle. It may be shown again and again, so it must bring itself up to date in
/// <see cref="Show"/>.
/// </summary>
public abstract class Screen : Widget, IBackPressListener
{
    /// <summary>
    /// A screen that opens by itself accepts no payment for this long: the player may still be clicking on what was there before.
    /// </summary>
    protected const float SurpriseSeconds = 1;

    private const float FadeSeconds = 0.15f;

    /// <summary>The alpha at which a screen can't be seen, but is drawn and so loads its pictures.</summary>
    private const float Faint = 0.01f;

    /// <summary>Blocks all clicks while the screen appears or disappears.</summary>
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

    /// <summary>Called each time the screen hides.</summary>
    public Block? OnHide { get; set; }

    public bool IsShown { get; private set; }

    /// <summary>Null if the player can only choose among answers.</summary>
    public RoundButton? CloseButton => Content switch
    {
        Room room => room.CloseButton,
        Panel panel => panel.CloseButton,
        _ => null,
    };

    /// <summary>The content in front of the shade. New content replaces the old.</summary>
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
        // Restarts a screen that is just fading away.
        Active = false;
        IsShown = true;
        Active = true;
        this.KillTweens();
        Appear().Forget();
        Stage.Sound.Play(Sounds.PanelOpen);
        (Parent as ScreenSystem)?.Report(this);
    }

    /// <summary>The game continues at once, while the screen fades away.</summary>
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

    /// <summary>Called when the player sees the screen in full. It takes clicks from now on.</summary>
    protected virtual void OnAppeared() { }

    /// <returns>Whether the back key was handled.</returns>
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

    /// <summary>Fades the screen in once all its pictures are drawn. Until then, the player sees the scene behind it.</summary>
    private async Task Appear()
    {
        Alpha = Faint;
        Content.Scale = new Vector2(0.85f);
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
