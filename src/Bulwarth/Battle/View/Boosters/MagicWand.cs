/*
 * Swings a wand along an arc while a delayed effect scatters stars. Play restarts both, but Update
 * moves only the wand and at the end hides just that picture, because the stars go on until 1.9
 * seconds and the wand is done after 1.3.
 */
namespace Tarrowind.Bulwarth.Battle.View.Boosters;

/// <summary>Sweeps over wall and yard and leaves a rain of stars.</summary>
public sealed class MagicWand : SceneObject, IUpdate
{
    private const float Seconds = 1.3f;

    private static readonly Effect rain = Effects.Sparkles with
    {
        Burst = 20,
        Rate = 90,
        Delay = 0.8f,
        Duration = 1.1f,
        Area = new Vector2(390, 270),
        Speed = (5, 25),
        Gravity = -45,
        Life = (0.6f, 1.2f),
        Size = (0.6f, 1.5f),
    };

    private readonly Picture wand = new(Sprites.Battle.Boosters.MagicWand) { StandsOnOrigin = true };
    private readonly Particles stars = new(rain) { Position = new Vector2(470, 170) };
    private float age = Seconds;

    public MagicWand()
    {
        Add(stars);
        Add(wand);
        wand.Active = false;
    }

    public void Play()
    {
        age = 0;
        wand.Active = true;
        Stage.Sound.Play(Sounds.MagicWand);
        stars.Play();
    }

    public void Update()
    {
        if (age >= Seconds)
            return;

        age += Stage.Clock.Delta;
        var way = Math.Clamp(age / Seconds, 0, 1);
        // Eases in and out: at a quarter of the time sweep is about 0.16, which puts x near 353.
        var sweep = way * way * (3 - 2 * way);
        wand.Position = new Vector2(300 + 340 * sweep, 190 + 90 * MathF.Sin(sweep * MathF.PI));
        wand.Rotation = 30 - 80 * sweep;
        // Grows during the first sixth of the sweep and shrinks during the last.
        wand.Scale = new Vector2(1.6f * MathF.Min(1, MathF.Min(way, 1 - way) * 6));
        wand.Active = way < 1;
    }
}
