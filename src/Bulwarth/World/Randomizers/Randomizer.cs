namespace Tarrowind.Bulwarth.World.Randomizers;

/// <summary>The random numbers of the game's rules.</summary>
public interface IRandomizer
{
    /// <summary>True as often as false.</summary>
    bool Bool { get; }

    /// <summary>From 0 to just below 1.</summary>
    double NormalizedRange { get; }

    /// <summary>From <paramref name="min"/> to <paramref name="max"/> - 1.</summary>
    int Range(int min, int max);

    float Range(float min, float max);

    double Range(double min, double max);
}

/// <summary>Random numbers for any thread, repeatable if created with a seed.</summary>
public sealed class Randomizer(Random random) : IRandomizer
{
    private readonly Lock locker = new();

    public Randomizer() : this(new Random()) { }

    public Randomizer(int seed) : this(new Random(seed)) { }

    public bool Bool => Range(0, 100) > 49;

    public double NormalizedRange
    {
        get
        {
            lock (locker)
                return random.NextDouble();
        }
    }

    public int Range(int min, int max)
    {
        lock (locker)
            return random.Next(min, max);
    }

    public float Range(float min, float max) => (float)Range((double)min, max);

    public double Range(double min, double max) => max >= min
        ? min + (max - min) * NormalizedRange
        : throw new ArgumentOutOfRangeException(nameof(min), $"Min {min} is greater than {max}");
}
