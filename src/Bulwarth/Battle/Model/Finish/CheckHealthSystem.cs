namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class CheckHealthSystem(BattleWorld world) : ISystem
{
    // The health of a platform is how far its repair has come.
    private readonly Filter fighting = world.Filter<Health>().Without<BattlePlatform>().Without<Defeated>();

    public void Run()
    {
        foreach (var entity in fighting)
            if (world.Get<Health>(entity).currentAmount <= 0)
                world.Add<Defeated>(entity);
    }
}
