namespace Tarrowind.Balance;

/// <summary>A line for every ten waves.</summary>
internal static class CareerReport
{
    private const int Step = 10;

    /// <param name="players">So many of each kind.</param>
    public static void Print(GameConfiguration config, int players)
    {
        foreach (var skill in Skill.All)
        {
            var careers = new ILookup<int, Outcome>[players];
            Parallel.For(0, players, seed => careers[seed] = Career.Play(config, skill, seed));

            Console.WriteLine($"{skill.Name}: {string.Join(' ', careers.Select(Defeats))} defeats");
            Console.WriteLine("waves   players  defeats of each  wall left  seconds");
            for (var first = 1; first <= config.collections.waves.Count; first += Step)
                PrintWaves(careers, first);
            Console.WriteLine();
        }
    }

    private static int Defeats(ILookup<int, Outcome> career) =>
        career.Sum(static wave => wave.Count(static battle => !battle.IsWon));

    private static void PrintWaves(ILookup<int, Outcome>[] careers, int first)
    {
        var arrived = careers.Count(career => career.Contains(first));
        var battles = careers.SelectMany(career => Enumerable.Range(first, Step).SelectMany(wave => career[wave])).ToArray();
        var won = battles.Where(static battle => battle.IsWon).ToArray();
        if (won.Length == 0)
            return;
        Console.WriteLine($"{$"{first}-{first + Step - 1}",-8}{arrived,7}{(battles.Length - won.Length) / (double)arrived,17:0.0}"
            + $"{won.Average(static battle => battle.Wall),11:0%}{won.Average(static battle => battle.Seconds),9:0}");
    }
}
