namespace Tarrowind.Engine.Drawing;

/// <summary>A random number between two others, a new one for each particle.</summary>
public readonly record struct Varied(float Least, float Most)
{
    public static implicit operator Varied(float always) => new(always, always);

    public static implicit operator Varied((float Least, float Most) between) => new(between.Least, between.Most);

    public float Pick(Random chance) => Least + (Most - Least) * chance.NextSingle();
}

/// <summary>
/// How many small pictures fly, where to and for how long. Units, seconds, and degrees counter-clockwise. What is said "over
/// life" is a row of values that a particle goes through in equal steps, from its birth to its end.
/// </summary>
/// <param name="Sprites">Each particle shows one of them.</param>
public sealed record Effect(params SpriteId[] Sprites)
{
    /// <summary>Particles that come at once when it begins, and again in each round.</summary>
    public int Burst { get; init; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; init; }

    /// <summary>Waits for so long before it begins.</summary>
    public float Delay { get; init; }

    /// <summary>How long particles come: one round.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Round follows round until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>Particles begin somewhere in a rectangle of this size, in whose middle the effect stands.</summary>
    public Vector2 Area { get; init; }

    public Varied Life { get; init; } = 1;

    public Varied Speed { get; init; }

    /// <summary>Where they fly to: 90 is up.</summary>
    public float Direction { get; init; } = 90;

    /// <summary>The angle over which they spread, half to each side.</summary>
    public float Spread { get; init; } = 360;

    /// <summary>What they gain in speed each second; down is negative.</summary>
    public float Gravity { get; init; }

    /// <summary>How strongly the air holds them back: at 1, about two thirds of their speed are lost in a second.</summary>
    public float Drag { get; init; }

    /// <summary>How strongly they sail to the sides while they turn, as paper and leaves do.</summary>
    public float Sway { get; init; }

    /// <summary>How they are turned at first.</summary>
    public Varied Turn { get; init; }

    /// <summary>Degrees that they turn in a second.</summary>
    public Varied Spin { get; init; }

    /// <summary>They tumble and show their narrow side in between, so many times a second: paper and coins.</summary>
    public Varied Tumble { get; init; }

    /// <summary>1 is as large as the sprite was drawn.</summary>
    public Varied Size { get; init; } = 1;

    public float[] SizeOverLife { get; init; } = [1];

    /// <summary>Each particle has one of these colours.</summary>
    public Color[] Tints { get; init; } = [Color.White];

    /// <summary>Multiplied with its tint.</summary>
    public Color[] ColorOverLife { get; init; } = [Color.White];
}
