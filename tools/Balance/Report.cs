/*
 * Prints how several kinds of player fare on single waves, each battle starting from a freshly
 * prepared player. Print writes the legend and the titles, then calls PrintRow for each wave and
 * each old castle. PrintRow plays the battles in parallel and joins one Column per kind of player
 * with the upgrade levels and the tasks that lost battles.
 */
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Utils;

namespace Tarrowind.Balance;

/// <summary>Prints a table with a row for each wave, and one for each earlier castle.</summary>
internal static class Report
{
    private const int ColumnWidth = 39;

    /// <summary>
    /// FailedTasks skips the first two entries by position, so the players who don't try must stay
    /// in front.
    /// </summary>
    private static readonly (Skill Skill, int More)[] players =
        [(Skill.Quitter, 0), (Skill.Idle, 0), (Skill.Average, 0), (Skill.Average, 2), (Skill.Good, 0)];

    /// <summary>
    /// The legend that Print writes names these in the same order, so change both together.
    /// </summary>
    private static readonly UpgradeType[] shownLevels =
    [
        UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall,
        UpgradeType.ArcherProbabilityCriticalHitLvl, UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal,
    ];

    /// <param name="battles">How often each kind of player plays each wave.</param>
    public static void Print(GameConfiguration config, IEnumerable<int> waves, int battles)
    {
        Console.WriteLine("Levels: archer, thrower, magician, wall, critical hits, damage of all, production, tower repair.");
        Console.WriteLine("Green: requests that were served before the defender lost patience.");
        // The 25 blanks cover the wave, the levels and the gaps between them: 4 + 2 + 17 + 2.
        Console.WriteLine($"{"",25}{string.Concat(players.Select(player => Title(player).PadRight(ColumnWidth)))}");
        var titles = string.Concat(players.Select(_ => "won   wall  secs  green/all    gold".PadRight(ColumnWidth)));
        Console.WriteLine($"wave  levels             {titles}");
        foreach (var wave in waves)
            PrintRow($"{wave,4}", config, wave, battles);
        Console.WriteLine("Old castles, after the last wave of all:");
        // The last castle is left out, as the others are the old ones. The wave after the last one
        // stands for a player who has finished them all.
        foreach (var castle in config.collections.castles.SkipLast(1))
            PrintRow($"{castle.Id,4}", config, config.collections.waves.Count + 1, battles, castle.Id);
    }

    private static void PrintRow(string title, GameConfiguration config, int wave, int battles, int oldCastle = 0)
    {
        var outcomes = players.Select(_ => new Outcome[battles]).ToArray();
        // One loop covers all players and battles. With 10 battles, i = 23 is the fourth battle of
        // the third player, with seed 3. Each run prepares its own world and fills its own cell,
        // so the threads need no lock.
        Parallel.For(0, players.Length * battles, i =>
        {
            var (skill, more) = players[i / battles];
            var seed = i % battles;
            outcomes[i / battles][seed] = Match.Play(Match.Prepare(config, wave, seed, more, oldCastle), skill, seed);
        });

        // Prepared only to read the levels, with the default seed and no extra upgrades, so the
        // row doesn't show what the "upgrades later" player has bought on top.
        var player = Match.Prepare(config, wave, oldCastle: oldCastle);
        var bought = player.Upgrades.State.GetStorageByKey(player.Battles.Castle);
        var levels = string.Join(' ', shownLevels.Select(bought.GetLevelByType));
        Console.WriteLine($"{title}  {levels,-17}  {string.Concat(outcomes.Select(Column))}{FailedTasks(outcomes)}");
    }

    private static string Title((Skill Skill, int More) player) =>
        player.More == 0 ? player.Skill.Name : $"{player.Skill.Name}, {player.More} upgrades later";

    /// <summary>
    /// The parts take 6, 4, 6, 11 and 8 characters, to stand under the titles in Print. Average
    /// throws on an empty array, so each player needs at least one battle.
    /// </summary>
    private static string Column(Outcome[] outcomes)
    {
        var green = $"{outcomes.Average(outcome => outcome.Green):0.0}/{outcomes.Average(outcome => outcome.Requests):0.0}";
        var gold = AmountUtils.ToPrettyString(outcomes.Average(outcome => outcome.Gold));
        return ($"{outcomes.Count(outcome => outcome.IsWon),2}/{outcomes.Length,-3}"
            + $"{outcomes.Average(outcome => outcome.Wall),4:0%}{outcomes.Average(outcome => outcome.Seconds),6:0}"
            + $"{green,11}{gold,8}").PadRight(ColumnWidth);
    }

    /// <summary>How often each task lost a battle, leaving out the players who don't try.</summary>
    private static string FailedTasks(Outcome[][] outcomes)
    {
        var failed = outcomes.Skip(2).SelectMany(column => column).SelectMany(outcome => outcome.FailedTasks);
        return string.Join(", ", failed.CountBy(task => task).Select(task => $"{task.Key} {task.Value}"));
    }
}
