namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Makes the whole wave. Each enemy waits behind the edge of the field until its set appears.</summary>
public sealed class CreateEnemiesSystem(
    BattleWorld world, GameConfiguration config, EnemiesData field, IBattleSaveState saveState, IRandomizer random) : ISystem
{
    private const float DxLowerMp = 0.8f, DxUpperMp = 1.2f;
    private const int DyPos = 50, DyPosBoss = 5;

    public void Initialize()
    {
        var all = world.NewEntityWithId();
        world.Add<Components.Enemies.Enemies>(all);
        world.Set(all, new Level { value = saveState.CastleWave });
        ref var total = ref world.Get<Health>(all);

        var appearance = 0f;
        foreach (var set in config.collections.waves.At(saveState.Level + 1).sets)
        {
            appearance += set.time;
            foreach (var (kind, count) in set.units)
            {
                for (var i = 0; i < count; i++)
                    Create(config.collections.enemies.GetById(kind)!, set.health[kind], set.dps[kind], appearance);
                total.startAmount += set.health[kind] * count;
            }
        }

        total.currentAmount = total.startAmount;
    }

    private void Create(EnemyUnitBase kind, float health, float dps, float appearance)
    {
        var enemy = world.NewEntityWithId();
        if (kind.isBoss)
            world.Add<Boss>(enemy);
        world.Set(enemy, new Enemy { id = kind.Id });
        world.Set(enemy, new Position { position = SpawnPosition(kind.isBoss ? DyPosBoss : DyPos) });
        world.Set(enemy, new Health { startAmount = health, currentAmount = health });
        world.StartAction(enemy, appearance);
        world.Get<PerformsAction>(enemy).finished = appearance == 0;
        world.Set(enemy, new Combatant { dps = dps });
        world.Set(enemy, new Movable { moveSpeed = kind.moveSpeed });
        world.Set(enemy, new AttackRadius { distance = kind.attackRadius - random.Range(0, kind.positionDeviation) });
        world.Set(enemy, new Castle { id = saveState.Castle });
    }

    private Vector3 SpawnPosition(int deviation)
    {
        var position = field.SpawnPosition * random.Range(DxLowerMp, DxUpperMp);
        position.Y += random.Range(-deviation, deviation);
        // Who stands lower is drawn in front.
        return position with { Z = position.Y };
    }
}
