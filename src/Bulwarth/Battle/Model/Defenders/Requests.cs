using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public static class Requests
{
    /// <summary>Waits for an item now, whatever it asked for before.</summary>
    public static bool HasOpenRequest(this BattleWorld world, Entity unit) =>
        world.Has<RequiresAmmo>(unit) || world.Has<RequiresFirstAid>(unit) || world.Has<RequiresWater>(unit)
        || world.Has<RequiresMagicHeal>(unit);
}
