namespace Tarrowind.Engine.Drawing;

/// <summary>A range of numbers, from which each particle gets a random one.</summary>
public readonly record struct Varied(float Least, float Most)
{
    public static implicit operator Varied(float always) => new(always, always);

    public static implicit operator Varied((float Least, float Most) between) => new(between.Least, between.Most);

    public float Pick(Random chance) => Least + (Most - Least) * chance.NextSingle();
}

/// <summary>
/// Describes particles: small pictures that fly for a while. Values are in units, seconds, and degrees counter-clockwise.
/// Each list named "OverLife" has values that a particle passes through in equal steps, from its birth to its end.
/// </summary>
/// <param name="Sprites">Each particle shows one of them.</param>
public sealed record Effect(params SpriteId[] Sprites)
{
    /// <summary>Particles released together at the start of each round.</summary>
    public int Burst { get; init; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds before it begins.</summary>
    public float Delay { get; init; }

    /// <summary>Duration of a round, in which particles appear.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Repeats the round until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>Size of the rectangle, centred on the effect, in which particles start.</summary>
    public Vector2 Area { get; init; }

    public Varied Life { get; init; } = 1;

    public Varied Speed { get; init; }

    /// <summary>Where particles fly: 90 is up.</summary>
    public float Direction { get; init; } = 90;

    /// <summary>The angle over which particles spread, half to each side.</summary>
    public float Spread { get; init; } = 360;

    /// <summary>Upward speed that particles gain per second. Negative values pull them down.</summary>
    public float Gravity { get; init; }

    /// <summary>Air resistance: at 1, particles lose about two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    /// <summary>How strongly particles drift sideways while they turn, like paper and leaves.</summary>
    public float Sway { get; init; }

    /// <summary>Rotation at the start.</summary>
    public Varied Turn { get; init; }

    /// <summary>Degrees of rotation per second.</summary>
    public Varied Spin { get; init; }

    /// <summary>Flips per second, like those of paper and coins, which show their narrow side in between.</summary>
    public Varied Tumble { get; init; }

    /// <summary>1 is as large as the sprite was drawn.</summary>
    public Varied Size { get; init; } = 1;

    public float[] SizeOverLife { get; init; } = [1];

    /// <summary>Each particle has one of these colours.</summary>
    public Color[] Tints { get; init; } = [Color.White];

    /// <summary>Multiplied with the particle's tint.</summary>
    public Color[] ColorOverLife { get; init; } = [Color.White];
}
