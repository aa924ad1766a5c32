/*
 * Computes the positions of shield and gleam anew on each update from a single looping clock, so
 * the motion needs no tweens. Show and Hide leave the visibility to the base class's Fade.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A loading animation: a small shield that bobs while a gleam sweeps over it.</summary>
public sealed class LoaderAnimator : Fader, IUpdate
{
    private const float BobSeconds = 0.3f, GlareSeconds = 0.4f, PeriodSeconds = 0.9f, BobHeight = 2, GlareWay = 43;

    private readonly Picture shield;
    private readonly Pill glare = new(Color.White.WithAlpha(0.55f), radius: 0) { Size = new Vector2(7, 50), Rotation = -20 };
    private float time;

    public LoaderAnimator() : base(seconds: 0.2f) => shield = Add(new Picture(Sprites.Icons.ShieldPeople)
    {
        Width = 48,
        Children = [new Widget { Size = new Vector2(27, 26), Position = new Vector2(0, 3), Clips = true, Children = [glare] }],
    });

    public void Show(bool force)
    {
        Fade(true);
        if (!force)
            return;
        // Comes after Fade, whose running tween would otherwise overwrite the full alpha set next.
        this.KillTweens();
        Alpha = 1;
    }

    public void Hide(bool force)
    {
        Fade(false);
        if (force)
        {
            Alpha = 0;
            Active = false;
        }
    }

    void IUpdate.Update()
    {
        time = (time + Stage.Clock.RealDelta) % PeriodSeconds;
        // The shield is displaced from 0 to 0.3 s and returns from 0.4 to 0.7 s. At 0.35 s, up is
        // 1 and down is clamped to 0, which gives the full offset of 2.
        var up = Part(time / BobSeconds);
        var down = Part((time - GlareSeconds) / BobSeconds);
        shield.Position = new Vector2(0, BobHeight * (Ease.OutQuad.Apply(up) - Ease.InOutQuad.Apply(down)));
        // Travels from -21.5 to 21.5 in the first 0.4 s, then stays there until the clock wraps at
        // 0.9 s.
        glare.Position = new Vector2(GlareWay * (Ease.OutQuad.Apply(Part(time / GlareSeconds)) - 0.5f), 0);

        static float Part(float value) => Math.Clamp(value, 0, 1);
    }
}
