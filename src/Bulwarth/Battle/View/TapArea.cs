namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A round place that can be tapped. Its middle is its position.</summary>
public sealed class TapArea : Widget, IPressed
{
    private readonly Action tapped;
    private VibrationFeature? vibration;

    public TapArea(float radius, Action tapped)
    {
        this.tapped = tapped;
        (Anchor, Pivot, Size, TakesHits) = (Anchor.BottomLeft, new Vector2(0.5f), new Vector2(radius * 2), true);
        HitShape = point => Vector2.Distance(point, new Vector2(radius)) <= radius;
    }

    /// <summary>At once, on the press: in a battle every moment counts.</summary>
    public void Pressed(PointerEvent pointer) => ForceClick();

    /// <summary>Does what a tap does, also while it takes none.</summary>
    public void ForceClick()
    {
        Stage.Sound.Play(Sounds.Tap);
        vibration?.SimpleVibrate(TapticController.TapMilliseconds);
        tapped();
    }

    protected override void OnCreated() => vibration = KRGC.Features.Vibration();
}
