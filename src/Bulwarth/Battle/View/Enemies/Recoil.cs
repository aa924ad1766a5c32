namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>Makes a figure flash and recoil at every hit, without interrupting its animation.</summary>
/// <param name="push">How far a hit pushes the figure back, in units.</param>
public sealed class Recoil(float push) : Component, IUpdate
{
    private const float Seconds = 0.16f, SecondsToRecover = 0.7f, Flash = 0.5f;

    private double lastHit;
    private float shock;

    public void Play()
    {
        // Hits in quick succession have less effect, or the figure would stay white.
        shock = MathF.Max(shock, Math.Clamp((float)(Stage.Clock.Now - lastHit) / SecondsToRecover, 0.3f, 1));
        lastHit = Stage.Clock.Now;
    }

    public void Update()
    {
        if (shock <= 0)
            return;
        shock = MathF.Max(0, shock - Stage.Clock.Delta / Seconds);
        ((Figure)Object).Light = Flash * shock;
        // Not while the hurricane whirls it about.
        if (Object.Rotation == 0)
            Object.Position = new Vector2(-push * shock, 0);
    }
}
