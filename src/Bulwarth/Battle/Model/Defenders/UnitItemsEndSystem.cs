namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Decides what becomes of a defender to whom nobody came: without ammunition he leaves, else he dies.</summary>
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
