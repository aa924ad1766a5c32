using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.BackPress;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>
/// One of the game's own screens, over the city or over a battle. It is made once, rests while it is hidden, and closes on the
/// back key.
/// </summary>
public abstract class Screen : Widget, IBackPressListener
{
    private const float FadeSeconds = 0.15f;

    protected Screen()
    {
        (Anchor, Active) = (Anchor.Fill, false);
        Add(new Shade());
    }

    public abstract ScreenType Type { get; }

    /// <summary>The one that has shown it.</summary>
    public ScreenSystem ScreenSystem { get; internal set; } = null!;

    /// <summary>Called each time it hides.</summary>
    public Block? OnHide { get; set; }

    public bool IsShown { get; private set; }

    /// <summary>What it shows, in front of the shade.</summary>
    protected Widget Content
    {
        get;
        init => field = Add(value);
    } = null!;

    public virtual void Show()
    {
        // One that is just fading away begins anew.
        Active = false;
        (IsShown, Active, Alpha, Content.Scale) = (true, true, 0, new Vector2(0.85f));
        this.KillTweens();
        this.FadeTo(1, FadeSeconds).InRealTime();
        Content.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
        Stage.Sound.Play(Sounds.PanelOpen);
    }

    /// <summary>From now on the game goes on; the picture takes a moment to fade.</summary>
    public virtual void Hide()
    {
        if (!IsShown)
            return;
        IsShown = false;
        OnHide.SafeInvoke();
        this.KillTweens();
        this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(() => Active = false);
        Stage.Sound.Play(Sounds.PanelClose);
    }

    public bool OnBackPress() => !IsShown || HandleBackPress();

    /// <returns>Whether it had a use for the back key.</returns>
    protected virtual bool HandleBackPress()
    {
        Hide();
        return true;
    }

    protected override void OnEnabled() => KRGC.Features.BackPress().AddListener(this);

    protected override void OnDisabled() => KRGC.Features.BackPress().RemoveListener(this);
}
