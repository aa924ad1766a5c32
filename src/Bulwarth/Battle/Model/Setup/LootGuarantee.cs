using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Marks enough enemies as certain to leave gold, so that bad luck alone can't fail the task.</summary>
public sealed class CreateGoldGuaranteeSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<TakeCoinsTask>(), enemies = world.Filter<Enemy>();

    public void Initialize()
    {
        foreach (var task in tasks)
            world.Guarantee<MoneyGuarantee>(enemies, world.Get<TakeCoinsTask>(task).needCount);
    }
}

/// <summary>Marks enough enemies as certain to leave a trophy, among those not marked for gold.</summary>
public sealed class CreateTrophyGuaranteeSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<TakeTrophyTask>(), enemies = world.Filter<Enemy>().Without<MoneyGuarantee>();

    public void Initialize()
    {
        foreach (var task in tasks)
            world.Guarantee<TrophyGuarantee>(enemies, world.Get<TakeTrophyTask>(task).needCount);
    }
}

internal static class LootGuarantee
{
    /// <summary>Marks enemies throughout the wave, more than needed if possible: the player will miss some of the loot.</summary>
    public static void Guarantee<T>(this BattleWorld world, Filter enemies, int need) where T : struct
    {
        var step = Math.Max(1, enemies.Count / need - 1);
        var i = 0;
        foreach (var enemy in enemies)
            if (i++ % step == 0)
                world.Add<T>(enemy);
    }
}
