namespace Tarrowind.Engine.Time;

/// <summary>How a movement speeds up and slows down.</summary>
public enum Ease
{
    /// <summary>The default of single tweens: fast at first, slow at the end.</summary>
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutSine,
    InExpo,

    /// <summary>Shoots a little past its end and returns.</summary>
    OutBack,
    InOutBack,
    OutBounce,
}

public static class Eases
{
    private const float Overshoot = 1.70158f;

    /// <summary>How much of the movement is done after this fraction of its time: 0 at the start, 1 at the end.</summary>
    public static float Apply(this Ease ease, float time) => ease switch
    {
        Ease.Linear => time,
        Ease.InQuad => time * time,
        Ease.OutQuad => 1 - (1 - time) * (1 - time),
        Ease.InOutQuad => Both(time, static t => t * t),
        Ease.InCubic => time * time * time,
        Ease.OutCubic => 1 - MathF.Pow(1 - time, 3),
        Ease.InOutSine => (1 - MathF.Cos(time * MathF.PI)) / 2,
        Ease.InExpo => time <= 0 ? 0 : MathF.Pow(2, 10 * (time - 1)),
        Ease.OutBack => 1 - Back(1 - time, Overshoot),
        Ease.InOutBack => Both(time, static t => Back(t, Overshoot * 1.525f)),
        Ease.OutBounce => Bounce(time),
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, "No such ease"),
    };

    private static float Back(float time, float overshoot) => time * time * ((overshoot + 1) * time - overshoot);

    /// <summary>Eases in up to the middle, then out symmetrically.</summary>
    private static float Both(float time, Func<float, float> begin) =>
        time < 0.5f ? begin(time * 2) / 2 : 1 - begin(2 - time * 2) / 2;

    private static float Bounce(float time)
    {
        const float Height = 7.5625f, Width = 2.75f;
        return time switch
        {
            < 1 / Width => Height * time * time,
            < 2 / Width => Height * (time -= 1.5f / Width) * time + 0.75f,
            < 2.5f / Width => Height * (time -= 2.25f / Width) * time + 0.9375f,
            _ => Height * (time -= 2.625f / Width) * time + 0.984375f,
        };
    }
}
