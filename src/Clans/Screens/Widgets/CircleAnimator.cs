/*
 * Advances a two-second cycle by real time on each update, and derives both the scale and the
 * alpha of its object from it.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Repeatedly shrinks its object while fading it in.</summary>
public sealed class CircleAnimator(float startDelay = 0) : Component, IUpdate
{
    private const float Seconds = 2, FinishScale = 0.4f;

    /// <summary>
    /// Negative during the delay, which Update treats as 0: full size and fully transparent.
    /// </summary>
    private double time = -startDelay;

    public void Update()
    {
        time += Stage.Clock.RealDelta;
        // At 3 seconds, 3 / 2 % 1 is 0.5, halfway through the second cycle.
        var part = Ease.OutQuad.Apply((float)(Math.Max(0, time) / Seconds % 1));
        Object.Scale = new Vector2(float.Lerp(1, FinishScale, part));
        Object.Alpha = part;
    }
}
