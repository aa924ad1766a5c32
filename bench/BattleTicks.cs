/*
 * Times ticks of the battle logic for the last configured wave, with a wall unit requested on each
 * platform. The world is set up once, and its filters then serve all ticks. Before each tick the
 * fighters get back their full health.
 */
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Enemies;
using Tarrowind.Bulwarth.Battle.Model.Components.Spawn;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.World;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bench;

/// <summary>Ticks of the last wave's battle logic, without any drawing.</summary>
internal static class BattleTicks
{
    private const int Ticks = 3_000;

    public static void Measure(Table table)
    {
        var config = ConfigurationFiles.LoadBuiltIn();
        var waves = config.collections.waves.Count;
        var battle = new UnwatchedBattle(new WorldManagers(config)
        {
            Battles = { Castle = config.collections.castles.Count, Level = waves - 1, CastleWave = waves - 1 },
        });
        var world = battle.World;

        Filter enemies = world.Filter<Enemy>(), fighters = world.Filter<Health>().Without<BattlePlatform>();
        Filter platforms = world.Filter<BattlePlatform>();
        foreach (var platform in platforms)
            world.Set(platform, new SpawnWallUnit { spawnPosition = world.Get<BattlePlatform>(platform).unitPosition });

        // The count is put into the name before the ticks run, so it tells how many enemies there
        // were at the start.
        table.Add($"tick with {enemies.Count} enemies", _ =>
        {
            // Keeps everybody alive, so that the enemies gather at the wall.
            foreach (var fighter in fighters)
                world.Get<Health>(fighter).currentAmount = world.Get<Health>(fighter).startAmount;
            battle.Run();
        }, Ticks);
    }
}
