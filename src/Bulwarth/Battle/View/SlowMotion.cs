namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>On a camera: slows the game down for a moment at the blow that wins the battle, and zooms in a little.</summary>
public sealed class SlowMotion : Component, IUpdate
{
    private const float Seconds = 0.9f, Slowest = 0.25f, Closer = 0.05f;

    private float left;

    public void Play() => left = Seconds;

    public void Update()
    {
        if (left <= 0)
            return;
        left = MathF.Max(0, left - Stage.Clock.RealDelta);
        Stage.Clock.Scale = float.Lerp(1, Slowest, Ease.InOutSine.Apply(left / Seconds));
        ((Camera)Object).Zoom = 1 + Closer * MathF.Sin(left / Seconds * MathF.PI);
    }

    protected override void OnDisabled()
    {
        if (left > 0)
            Stage.Clock.Scale = 1;
        left = 0;
    }
}
