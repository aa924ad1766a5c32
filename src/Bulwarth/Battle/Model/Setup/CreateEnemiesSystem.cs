namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Creates the whole wave. Each enemy waits beyond the edge of the field until it's time to appear.</summary>
public sealed class CreateEnemiesSystem(
    BattleWorld world, GameConfiguration config, EnemiesData field, BattleSaveState saveState, IRandomizer random) : ISystem
{
    private const float DxLowerMp = 0.8f, DxUpperMp = 1.2f;

    /// <summary>From one enemy's row to the next, as a fraction of the road's width. The golden ratio spreads the rows.</summary>
    private const float RowStep = 0.618f;

    /// <summary>The bosses' rows, as fractions of the road's width. No boss covers another's face.</summary>
    private static readonly float[] bossRows = [0.42f, 0, 0.84f];

    private float row;
    private int bosses;

    public void Initialize()
    {
        var all = world.NewEntityWithId();
        world.Add<Components.Enemies.Enemies>(all);
        world.Set(all, new Level { value = saveState.NextWaveIn(saveState.Castle, config) - 1 });
        ref var total = ref world.Add<Health>(all);

        row = random.Range(0f, 1f);
        var appearance = 0f;
        foreach (var set in config.collections.waves.At(saveState.NextWave(config)).sets)
        {
            appearance += set.time;
            var next = appearance;
            // The fastest lead, or they would run through the others.
            foreach (var (kind, count) in set.units.OrderByDescending(unit => Kind(unit.Key).moveSpeed))
            {
                for (var i = 0; i < count; i++, next += set.gap)
                    Create(Kind(kind), set.health[kind], set.dps[kind], next);
                total.startAmount += set.health[kind] * count;
            }
        }

        total.currentAmount = total.startAmount;
    }

    private EnemyUnitBase Kind(int id) => config.collections.enemies[id];

    private void Create(EnemyUnitBase kind, float health, float dps, float appearance)
    {
        var enemy = world.NewEntityWithId();
        if (kind.isBoss)
            world.Add<Boss>(enemy);
        world.Set(enemy, new Enemy { id = kind.Id });
        world.Set(enemy, new Position { position = SpawnPosition(kind.isBoss) });
        world.Set(enemy, new Health { startAmount = health, currentAmount = health });
        world.StartAction(enemy, appearance);
        world.Get<PerformsAction>(enemy).finished = appearance == 0;
        world.Set(enemy, new Combatant { dps = dps });
        world.Set(enemy, new Movable { moveSpeed = kind.moveSpeed });
        world.Set(enemy, new AttackRadius { distance = kind.attackRadius - random.Range(0, kind.positionDeviation) });
        world.Set(enemy, new Castle { id = saveState.Castle });
    }

    private Vector3 SpawnPosition(bool isBoss)
    {
        var y = float.Lerp(field.LowerRow, field.UpperRow,
            isBoss ? bossRows[bosses++ % bossRows.Length] : row = (row + RowStep) % 1);
        // Nothing reads z: the view sorts figures by y.
        return new Vector3(field.SpawnPosition.X * random.Range(DxLowerMp, DxUpperMp), y, y);
    }
}
