using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Task = Tarrowind.Bulwarth.Battle.Model.Components.Tasks.Task;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Enemies without health fall, and some leave gold or a trophy behind.</summary>
public sealed class EnemiesDieSystem(
    BattleWorld world, IRandomizer random, IBattleSaveState saveState, GameConfiguration config) : ISystem
{
    private readonly Filter enemies = world.Filter<Enemy>().With<Health>().Without<Dead>();
    private readonly Filter coinTasks = world.Filter<Task>().With<TakeCoinsTask>();
    private readonly Filter trophyTasks = world.Filter<Task>().With<TakeTrophyTask>();

    public void Run()
    {
        foreach (var enemy in enemies)
        {
            if (world.Get<Health>(enemy).currentAmount > 0)
                continue;
            world.Add<Dead>(enemy);
            if (saveState.Wave >= config.data.killGold.unlockLevel && IsGoldPermitted(enemy))
                GiveGold(enemy);
            else if (saveState.Castle >= config.data.killTrophy.unlockCastle && IsTrophyPermitted(enemy))
                GiveTrophy(enemy);
        }
    }

    // If a task asks for gold, only the enemies marked for it leave any. An enemy that must leave a trophy leaves no gold:
    // each enemy leaves one thing at most.
    private bool IsGoldPermitted(Entity enemy) => world.Has<MoneyGuarantee>(enemy)
        || coinTasks.IsEmpty && !world.Has<TrophyGuarantee>(enemy) && random.Range(0f, 1f) < config.data.killGold.probability;

    private bool IsTrophyPermitted(Entity enemy) =>
        world.Has<TrophyGuarantee>(enemy) || trophyTasks.IsEmpty && random.Range(0f, 1f) < config.data.killTrophy.probability;

    private void GiveGold(Entity enemy)
    {
        var amount = random.Range(config.data.killGold.minAmount, config.data.killGold.maxAmount);
        Leave(enemy, new Gold { amount = new CurrencyAmount(amount) });
    }

    private void GiveTrophy(Entity enemy) => Leave(enemy, default(Trophy));

    private void Leave<T>(Entity enemy, T loot) where T : struct
    {
        var entity = world.NewEntityWithId();
        world.Set(entity, loot);
        world.Set(entity, world.Get<Position>(enemy));
    }
}
