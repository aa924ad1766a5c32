namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>Blows all enemies on the field back to where they came from, and hurts them.</summary>
public sealed class UseHurricaneBoosterSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, EnemiesData enemiesData) : ISystem
{
    /// <summary>Where the enemies land, one after the other: multiples of the spawn point's x.</summary>
    private static readonly float[] reaches = [1, 0.6f, 1.9f, 1.45f];

    private readonly Filter commandants = world.Filter<Commandant>().With<HurricaneBooster>();
    private readonly Filter enemies = world.Filter<Enemy>().With<PerformsAction>().Without<Dead>();
    private readonly Filter walls = world.Filter<Wall>();

    public void Run()
    {
        if (commandants.IsEmpty)
            return;

        world.AddToAll<LaunchHurricane>(walls);
        var blown = 0;
        foreach (var enemy in enemies)
            if (world.HasFinishedAction(enemy))
                Kick(enemy, reaches[blown++ % reaches.Length]);
        world.DelFromAll<HurricaneBooster>(commandants);
    }

    private void Kick(Entity enemy, float reach)
    {
        var hurricane = config.Booster(BoosterType.Hurricane);
        world.Add<ApplyDamage>(enemy).amount +=
            world.Get<Health>(enemy).startAmount * hurricane.damageByCastle[saveState.Castle];

        // Enemies stay in their rows but land at different distances, so that they don't come back as one column.
        var start = world.Get<Position>(enemy).position with { X = enemiesData.SpawnPosition.X * reach };
        world.Set(enemy, new MovesToPosition { points = world.StraightWay(start) });
        world.Add<LaunchHurricane>(enemy);
        world.Get<Movable>(enemy).moveSpeed =
            config.collections.enemies[world.Get<Enemy>(enemy).id].moveSpeed * hurricane.multiplier;
        world.Del<OnPosition>(enemy);
        world.Del<CanAttack>(enemy);
    }
}
