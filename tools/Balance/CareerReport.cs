/*
 * Plays whole careers for a fixed set of player kinds and writes a block of text for each. Print
 * runs the careers in parallel, then sums them up by player, by stretch of waves and by hardest
 * wave. Every figure comes from lookups that hold, for each wave, one player's attempts in order.
 */
namespace Tarrowind.Balance;

/// <summary>Lets each kind of player play whole games, and prints their defeats and how hard each range of waves was.</summary>
internal static class CareerReport
{
    private const int WavesInCastle = 20, Step = 10;

    private static readonly (Skill Skill, Habits Habits)[] kinds =
    [
        (Skill.Idle, Habits.Daily), (Skill.Average, Habits.Daily), (Skill.Average, Habits.Frugal),
        (Skill.Average, Habits.Lingering), (Skill.WithoutBoosters, Habits.Daily), (Skill.Good, Habits.Daily),
        (Skill.Slow(1.5f, errands: 2), Habits.Daily), (Skill.Slow(1.5f), Habits.Daily), (Skill.Slow(2), Habits.Daily),
        (Skill.Slow(3), Habits.Daily),
    ];

    /// <param name="players">Number of players of each kind.</param>
    public static void Print(GameConfiguration config, int players)
    {
        foreach (var (skill, habits) in kinds)
        {
            var careers = new ILookup<int, Outcome>[players];
            // The index is both the seed and the slot to fill, so threads never share a slot, and
            // each kind of player meets the same seeds.
            Parallel.For(0, players, seed => careers[seed] = Career.Play(config, skill, habits, seed));

            var defeats = careers.Select(static career => career.Sum(Defeats)).ToArray();
            Console.WriteLine($"{skill.Name}, {habits.Name}: {string.Join(' ', defeats)} defeats, {defeats.Average():0.0} each");
            // A lookup has one group for each wave played, so Count is the number of different
            // waves, and Max takes the wave with the most defeats.
            Console.WriteLine($"Last wave played: {string.Join(' ', careers.Select(static career => career.Count))}. "
                + $"Most defeats in a row: {careers.Max(static career => career.Max(Defeats))}.");
            // The titles end where the columns of PrintWaves end, which are 18, 17, 15, 11 and 9
            // characters wide.
            Console.WriteLine("waves               defeats of each  lost at first  wall left  seconds");
            foreach (var (name, has) in Stretches(config))
                PrintWaves(name, [.. careers.SelectMany(career => career.Where(wave => has(wave.Key)))], players);
            Console.WriteLine($"Most defeats of each, by wave: {string.Join(", ", Hardest(careers))}");
            Console.WriteLine();
        }
    }

    /// <summary>
    /// Regroups the waves of all careers by number, with one entry for each player who got there.
    /// Three players with 0, 1 and 2 defeats on a wave give 1.0; those who never reached it don't
    /// lower the average.
    /// </summary>
    private static IEnumerable<string> Hardest(ILookup<int, Outcome>[] careers) =>
        careers.SelectMany(static career => career)
            .GroupBy(static wave => wave.Key, static (wave, all) => (Wave: wave, Lost: all.Average(Defeats), All: all))
            .Where(static wave => wave.Lost > 0).OrderByDescending(static wave => wave.Lost).Take(Step)
            .Select(static wave => $"{wave.Wave}: {wave.Lost:0.0}{(wave.All.Any(HasFailedTask) ? " (task)" : "")}");

    private static bool HasFailedTask(IEnumerable<Outcome> battles) => battles.Any(static battle => battle.FailedTasks.Count > 0);

    private static IEnumerable<(string Name, Func<int, bool> Has)> Stretches(GameConfiguration config)
    {
        // The division drops a remainder: 45 waves give 1-10 up to 31-40. Stretches may overlap,
        // so a wave can count in several rows.
        foreach (var first in Enumerable.Range(0, config.collections.waves.Count / Step).Select(static part => part * Step + 1))
            yield return ($"{first}-{first + Step - 1}", wave => wave >= first && wave < first + Step);
        yield return ("1-3", static wave => wave <= 3);
        // Waves 4-9, 21-29, 41-49 and so on; the first three have their own row.
        yield return ("first of a castle", static wave => wave > 3 && wave % WavesInCastle is >= 1 and <= 9);
        yield return ("last of a castle", static wave => wave % WavesInCastle >= 15);
        yield return ("bosses", config.data.bossWaves.Contains);
    }

    private static int Defeats(IEnumerable<Outcome> battles) => battles.Count(static battle => !battle.IsWon);

    /// <param name="waves">Each with the attempts of one player.</param>
    private static void PrintWaves(string name, IGrouping<int, Outcome>[] waves, int players)
    {
        var won = waves.SelectMany(static wave => wave).Where(static battle => battle.IsWon).ToArray();
        // Average throws on an empty array, so a stretch that nobody won gets no row.
        if (won.Length == 0)
            return;
        // Defeats are divided by all players, even those who never got this far, but first losses
        // by the waves actually played. Wall and seconds cover won battles only.
        Console.WriteLine($"{name,-18}{waves.Sum(Defeats) / (double)players,17:0.0}"
            + $"{waves.Count(static wave => !wave.First().IsWon) / (double)waves.Length,15:0%}"
            + $"{won.Average(static battle => battle.Wall),11:0%}{won.Average(static battle => battle.Seconds),9:0}");
    }
}
