namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A round place that can be tapped. Its middle is its position.</summary>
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
    /// It comes and goes where the player taps, so the rest of a row of clicks counts neither here nor for what lies behind.
    /// </summary>
    public bool IgnoresDoubleClicks { get; init; }

    public bool IsQuick => !IgnoresDoubleClicks;

    /// <summary>At once, on the press: in a battle every moment counts.</summary>
    public void Pressed(PointerEvent pointer)
    {
        if (!IgnoresDoubleClicks || pointer.Clicks == 1)
            ForceClick();
    }

    /// <summary>Does what a tap does, also while it takes none.</summary>
    public void ForceClick()
    {
        Stage.Sound.Play(Sounds.Tap);
        vibration?.SimpleVibrate(TapticController.TapMilliseconds);
        tapped();
    }

    protected override void OnCreated() => vibration = KRGC.Features.Vibration();
}
