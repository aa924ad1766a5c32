namespace Tarrowind.Balance;

/// <summary>How well somebody plays.</summary>
public sealed record Skill(string Name)
{
    /// <summary>Mans the towers once and then looks on.</summary>
    public static readonly Skill Idle = new("idle") { SecondsPerTap = 1.2f, Errands = 0 };

    /// <summary>Follows what he sees, like the newcomer of the tests, who plays through the real screens.</summary>
    public static readonly Skill Average = new("average") { SecondsPerTap = 0.7f, Errands = 2 };

    /// <summary>Thinks ahead, and gives the commandant his next errand while he is still on the last one.</summary>
    public static readonly Skill Good = new("good") { SecondsPerTap = 0.45f, Errands = 3 };

    public static readonly IReadOnlyList<Skill> All = [Idle, Average, Good];

    /// <summary>To see something, decide, and hit it.</summary>
    public float SecondsPerTap { get; init; }

    /// <summary>How many he keeps in mind at a time.</summary>
    public int Errands { get; init; }
}
