namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Ends a request that was not served in time: a defender without ammunition leaves, any other dies.</summary>
public sealed class UnitItemsEndSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>().Without<MovesToPosition>();

    public void Run()
    {
        foreach (var unit in units)
        {
            if (!world.HasFinishedAction(unit))
                continue;
            if (world.Has<RequiresFirstAid>(unit) || world.Has<RequiresWater>(unit) || world.Has<RequiresMagicHeal>(unit))
                world.Add<Dead>(unit);
            else if (world.Has<RequiresAmmo>(unit))
                world.Add<AmmoEnded>(unit);
        }
    }
}
