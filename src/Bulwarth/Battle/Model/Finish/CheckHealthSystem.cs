namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class CheckHealthSystem(BattleWorld world) : ISystem
{
    // A platform's health is only the progress of its repair.
    private readonly Filter fighting = world.Filter<Health>().Without<BattlePlatform>().Without<Defeated>();

    public void Run()
    {
        foreach (var entity in fighting)
            if (world.Get<Health>(entity).currentAmount <= 0)
                world.Add<Defeated>(entity);
    }
}
