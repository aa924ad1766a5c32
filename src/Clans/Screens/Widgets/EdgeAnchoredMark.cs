namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A strip that slides in over the upper or lower edge of its parent. The parent has to clip its children.</summary>
public class EdgeAnchoredMark : Row
{
    private const float SlideSeconds = 0.2f;

    private readonly bool anchoredToTop;

    public EdgeAnchoredMark(bool isTop)
    {
        anchoredToTop = isTop;
        Floating = true;
        Anchor = isTop ? Anchor.FillTop : Anchor.FillBottom;
        Active = false;
    }

    /// <summary>It has become active, or inactive.</summary>
    public event Block<bool>? OnObjectToggle;

    /// <summary>Rises from 0 to 1 during a slide, in or out: <see cref="Showed"/> tells which. A forced hiding tells 0.</summary>
    public event Block<float>? OnAnimationUpdate;

    public bool Showed { get; private set; }

    private float HiddenY => anchoredToTop ? Height : -Height;

    /// <param name="force">Without the slide.</param>
    public void Show(bool force = false)
    {
        if (IsGone || Showed && !force)
            return;

        if (!Active)
            Position = Position with { Y = HiddenY };
        Showed = true;
        Active = true;
        MoveTo(0, force);
    }

    /// <param name="force">Without the slide.</param>
    public void Hide(bool force = false)
    {
        if (IsGone || !Showed && !force)
            return;

        Showed = false;
        MoveTo(HiddenY, force);
    }

    protected override void OnEnabled() => OnObjectToggle.SafeInvoke(true);

    protected override void OnDisabled() => OnObjectToggle.SafeInvoke(false);

    private void MoveTo(float y, bool force)
    {
        this.KillTweens();
        if (force || !IsRunning)
        {
            Position = Position with { Y = y };
            Active = Showed;
            OnAnimationUpdate.SafeInvoke(Showed ? 1 : 0);
            return;
        }

        this.Change(static () => 0, part => OnAnimationUpdate.SafeInvoke(part), 1, SlideSeconds).With(Ease.Linear).InRealTime();
        this.SlideToY(y, SlideSeconds).With(Ease.OutQuad).InRealTime().OnEnd(() => Active = Showed);
    }
}
