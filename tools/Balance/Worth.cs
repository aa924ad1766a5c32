using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Upgrading;

namespace Tarrowind.Balance;

/// <summary>
/// Prints how much less damage the wall takes with each booster, skill or artifact. Magic wand and hurricane are left out, as
/// their effect depends on the right moment.
/// </summary>
internal static class Worth
{
    /// <summary>Multiplies the wall's health, so that it survives, and the whole damage of a battle can be measured.</summary>
    private const int WallStrength = 100;

    /// <summary>Waves late in each castle, all without tasks.</summary>
    private static readonly int[][] castles = [[13, 16, 18, 19], [32, 35, 38, 39], [52, 54, 57, 59]];

    private static readonly UpgradeType[] skills = [UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal];

    /// <param name="battles">Number of battles in each wave.</param>
    public static void Print(GameConfiguration config, int battles)
    {
        foreach (var castle in config.data.wall.health)
            for (var level = 0; level < castle.values.Length; level++)
                castle.values[level] *= WallStrength;

        Console.WriteLine($"{"Damage that the wall is spared in castle",-50}    1    2    3");
        var usual = Damage(static _ => { });
        foreach (var booster in BoosterShop.Permanent)
            Print($"{config.Booster(booster).crystalPrice} crystals: {booster}", usual, Damage(static _ => { }, booster));

        var unskilled = Damage(static player => Learn(player));
        foreach (var skill in skills)
            Print($"{skill}, all steps", unskilled, Damage(player => Learn(player, skill)));

        foreach (var artifact in config.collections.artifacts.OrderBy(static one => (one.rarity, one.slotType, one.kind)))
        {
            var effects = artifact.stats.Select(stat => config.collections.artifactStats[stat].name);
            Print($"{new string('*', artifact.rarity)} {artifact.slotType}: {string.Join(", ", effects)}", usual,
                Damage(player => player.Artifacts.InstallArtifact(artifact)));
        }

        double[] Damage(Action<WorldManagers> give, params BoosterType[] boosters) =>
            [.. castles.Select(waves => Enumerable.Range(0, waves.Length * battles).AsParallel().Sum(i =>
            {
                var player = Match.Prepare(config, waves[i % waves.Length], seed: i);
                give(player);
                return 1 - Match.Play(player, Skill.Average, seed: i, boosters: boosters).Wall;
            }))];
    }

    private static void Print(string name, double[] without, double[] with) =>
        Console.WriteLine($"{name,-50}{string.Concat(without.Zip(with, static (most, less) => $"{1 - less / most,5:0%}"))}");

    /// <summary>Resets all skills, then raises the given ones to their highest level.</summary>
    private static void Learn(WorldManagers player, params UpgradeType[] only)
    {
        var bought = player.Upgrades.State.GetStorageByKey(player.Battles.Castle);
        bought.AddUnitsDmg = 0;
        bought.ProductionLevel = 0;
        bought.TowerHealLevel = 0;
        foreach (var skill in only)
            while (player.UpgradeShop.CanBuyUpgrade(skill))
                bought.Raise(skill);
    }
}
