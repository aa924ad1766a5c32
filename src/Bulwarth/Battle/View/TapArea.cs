namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A round area that can be tapped, centred on its position.</summary>
public sealed class TapArea : Widget, IPressHandler
{
    private readonly Action tapped;
    private VibrationFeature? vibration;

    public TapArea(float radius, Action tapped)
    {
        this.tapped = tapped;
        Anchor = Anchor.BottomLeft;
        Pivot = new Vector2(0.5f);
        Size = new Vector2(radius * 2);
        IsHitTarget = true;
        HitShape = point => Vector2.Distance(point, new Vector2(radius)) <= radius;
    }

    /// <summary>
    /// Handles only the first of several quick clicks. The others don't reach what lies behind, either. For areas that appear or
    /// vanish where the player taps.
    /// </summary>
    public bool IgnoresDoubleClicks { get; init; }

    public bool IsQuick => !IgnoresDoubleClicks;

    /// <summary>Acts on the press, not the release: in a battle every moment counts.</summary>
    public void Pressed(PointerEvent pointer)
    {
        if (!IgnoresDoubleClicks || pointer.Clicks == 1)
            ForceClick();
    }

    /// <summary>Does what a tap does, even while the area is inactive.</summary>
    public void ForceClick()
    {
        Stage.Sound.Play(Sounds.Tap);
        vibration?.SimpleVibrate(TapticController.TapMilliseconds);
        tapped();
    }

    protected override void OnCreated() => vibration = KRGC.Features.Vibration();
}
