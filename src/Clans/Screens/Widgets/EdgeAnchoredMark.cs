namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A strip that slides in from the upper or lower edge of its parent, which must clip its children.</summary>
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

    /// <summary>Raised when the strip becomes active or inactive.</summary>
    public event Block<bool>? OnObjectToggle;

    /// <summary>Reports 0 to 1 during a slide, whether in or out. Without a slide, reports 1 if shown, else 0.</summary>
    public event Block<float>? OnAnimationUpdate;

    public bool Showed { get; private set; }

    private float HiddenY => anchoredToTop ? Height : -Height;

    /// <param name="force">Skips the slide.</param>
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

    /// <param name="force">Skips the slide.</param>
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
