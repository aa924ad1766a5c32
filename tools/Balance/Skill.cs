namespace Tarrowind.Balance;

/// <summary>How well a player does in battle and shops in town.</summary>
public sealed record Skill(string Name)
{
    /// <summary>Loses on purpose: leaves every tower empty, and collects the reward for a quick defeat.</summary>
    public static readonly Skill Quitter = new("losing on purpose") { SecondsPerTap = float.PositiveInfinity };

    /// <summary>Mans the towers once and then looks on.</summary>
    public static readonly Skill Idle = new("idle") { SecondsPerTap = 1.2f, Errands = 0 };

    /// <summary>Does what the screen suggests, like the tests' Newcomer, who plays through the real screens.</summary>
    public static readonly Skill Average = new("average") { SecondsPerTap = 0.9f, Errands = 2 };

    /// <summary>Uses no boosters, not even those that a wave brings as a gift.</summary>
    public static readonly Skill WithoutBoosters = Average with { Name = "average, no boosters", TakesBoosters = false };

    /// <summary>Thinks ahead, and queues the commandant's next errand before the last one is done.</summary>
    public static readonly Skill Good = new("good") { SecondsPerTap = 0.45f, Errands = 3, Plans = true };

    /// <summary>Knows what to do, but is slow.</summary>
    /// <param name="errands">With 1, each tower has to wait until the previous one is served.</param>
    public static Skill Slow(float secondsPerTap, int errands = 1) =>
        new(FormattableString.Invariant($"slow ({secondsPerTap} s a tap, errands: {errands})"))
        {
            SecondsPerTap = secondsPerTap, Errands = errands,
        };

    /// <summary>Average time that the player takes for each tap.</summary>
    public float SecondsPerTap { get; init; }

    /// <summary>How many errands the player keeps in mind at a time.</summary>
    public int Errands { get; init; }

    public bool TakesBoosters { get; private init; } = true;

    /// <summary>
    /// Buys the cheapest upgrade first, and saves boosters for another try at a lost wave. Players who don't plan
    /// buy anything affordable, and use boosters at once.
    /// </summary>
    public bool Plans { get; init; }
}
