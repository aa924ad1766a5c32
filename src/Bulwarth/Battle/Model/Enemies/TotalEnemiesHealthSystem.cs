namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Adds up the health of all enemies, for the bar above the field.</summary>
public sealed class TotalEnemiesHealthSystem(BattleWorld world) : ISystem
{
    private readonly Filter enemies = world.Filter<Enemy>().With<Health>();
    private readonly Filter total = world.Filter<Components.Enemies.Enemies>().With<Health>();

    public void Run()
    {
        var sum = 0f;
        foreach (var enemy in enemies)
            sum += world.Get<Health>(enemy).currentAmount;
        foreach (var all in total)
            world.Get<Health>(all).currentAmount = sum;
    }
}
