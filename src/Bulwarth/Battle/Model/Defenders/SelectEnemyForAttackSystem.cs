namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Aims each defender at an enemy in range, preferably a wounded one, or else the nearest to the wall.</summary>
public sealed class SelectEnemyForAttackSystem(BattleWorld world, EnemiesData enemiesData) : ISystem
{
    private readonly Filter units = world.UnitsAtPost().With<Combatant>().Without<Dead>();

    private readonly Filter enemies = world.Filter<Enemy>().With<Health>().With<Ready>().Without<Dead>();

    public void Run()
    {
        foreach (var unit in units)
        {
            var target = Choose(enemiesData.FrontLine.X - world.Get<AttackRadius>(unit).distance);
            if (target == Entity.None)
            {
                world.Del<Target>(unit);
                continue;
            }

            world.Add<Damagable>(target);
            world.Set(unit, new Target { targetEntity = target });
        }
    }

    private Entity Choose(float reach)
    {
        var choice = Entity.None;
        var choiceHealth = 0f;
        var choiceX = 0f;
        foreach (var enemy in enemies)
        {
            var x = world.Get<Position>(enemy).position.X;
            if (x < reach)
                continue;

            ref var health = ref world.Get<Health>(enemy);
            var left = health.currentAmount / health.startAmount;
            // Not the weakest of all, but the first that is weaker than the best so far.
            if (choice != Entity.None && choiceHealth > left)
                return enemy;
            if (choice == Entity.None || choiceX < x)
            {
                choice = enemy;
                choiceHealth = left;
                choiceX = x;
            }
        }

        return choice;
    }
}
