/*
 * Animates a whirlwind built from stacked ring pictures, with dust and leaves, along a fixed path.
 * Play resets the age and activates the object; Update then works out all positions and scales
 * from that age until Seconds have passed, and deactivates the object again. One instance can be
 * replayed, and calling Play during a run starts it over.
 */
namespace Tarrowind.Bulwarth.Battle.View.Boosters;

/// <summary>Rises in front of the wall and sweeps across the field.</summary>
public sealed class Hurricane : SceneObject, IUpdate, IFreezable
{
    private const float Seconds = 2.4f, From = 230, To = -160, Foot = 118;
    private const int Rings = 9;

    private static readonly Effect foliage = new(Sprites.Effects.Scrap)
    {
        Rate = 26, Duration = Seconds - 0.4f, Area = new Vector2(50, 60), Life = (0.5f, 0.9f), Speed = (60, 150), Sway = 300,
        Turn = (0, 360), Spin = (-400, 400), Tumble = (1, 3), Size = (0.8f, 1.3f),
        Tints = [Color.Hex(0x5E9347), Color.Hex(0x8CB85A), Color.Hex(0xC9A76B)],
        ColorOverLife = [Color.White, Color.White, Color.White.WithAlpha(0)],
    };

    private readonly Picture[] rings = new Picture[Rings];
    private readonly Picture mouth = new(Sprites.Effects.WhirlMouth) { StandsOnOrigin = true };
    private readonly Particles dust = new(Effects.Dust with
    {
        Burst = 0,
        Rate = 45,
        Duration = Seconds - 0.4f,
        Area = new Vector2(60, 8),
    });
    private readonly Particles leaves = new(foliage) { Position = new Vector2(0, 60) };
    /// <summary>
    /// Starts at the end of the run, so that nothing counts as playing before the first Play.
    /// </summary>
    private float age = Seconds;

    public Hurricane()
    {
        Active = false;
        Add(dust);
        for (var i = 0; i < Rings; i++)
            rings[i] = Add(new Picture(Sprites.Effects.Whirl) { StandsOnOrigin = true, Mirrored = i % 2 == 1 });
        Add(mouth);
        Add(leaves);
    }

    public bool IsFrozen { get; set; }

    public void Play()
    {
        age = 0;
        Active = true;
        Stage.Sound.Play(Sounds.Hurricane);
        GetUpwards<Camera>()?.Shake(3, Seconds);
        dust.Play();
        leaves.Play();
    }

    public void Update()
    {
        // The age stands still while frozen, so the sweep resumes where it stopped.
        if (IsFrozen)
            return;
        age += Stage.Clock.Delta;
        if (age >= Seconds)
        {
            Active = false;
            return;
        }

        var way = age / Seconds;
        // Squaring makes the whirl set off slowly and speed up: at half time x is 230 - 390 * 0.25
        // = 132.5.
        Position = new Vector2(float.Lerp(From, To, way * way), Foot + 14 * MathF.Sin(way * MathF.Tau * 1.5f));
        // Grows from 0 to 1 in the first 0.35 seconds and scales both the rings and their spacing,
        // so the whirl rises from its foot.
        var height = MathF.Min(1, age / 0.35f);
        for (var i = 0; i < Rings; i++)
        {
            // The upper rings lag behind, which bends the whirl.
            var turn = age * 13 - i * 0.75f;
            // The last term leans the top to the right as the whirl moves left: ring 8 ends up 64
            // * 0.7 = 44.8 units off.
            rings[i].Position = new Vector2((2 + i * 1.1f) * MathF.Sin(turn) + i * i * 0.7f * way, i * (7 + i * 1.1f) * height);
            rings[i].Scale = new Vector2(0.2f + i * 0.12f + 0.03f * MathF.Cos(turn * 1.6f), 0.5f + i * 0.08f) * height;
        }

        // Must follow the loop, since the mouth sits on the top ring's new place.
        mouth.Position = rings[^1].Position;
        mouth.Scale = rings[^1].Scale;
    }
}
