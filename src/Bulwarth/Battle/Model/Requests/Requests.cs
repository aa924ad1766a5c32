using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public static class Requests
{
    /// <summary>Whether the defender is waiting for an item.</summary>
    public static bool HasOpenRequest(this BattleWorld world, Entity unit) =>
        world.Has<RequiresAmmo>(unit) || world.Has<RequiresFirstAid>(unit) || world.Has<RequiresWater>(unit)
        || world.Has<RequiresMagicHeal>(unit);

    /// <summary>The patience left. Only for a defender with an open request.</summary>
    public static Patience PatienceOf(this BattleWorld world, Entity unit) => Patience.Of(
        world.PartLeft(unit), world.TryGet<EfficiencyLimits>(unit, out var own) ? own : EfficiencyLimits.Thirds);

    /// <summary>Ends the defender's request, served or not.</summary>
    public static void EndRequest(this BattleWorld world, Entity unit)
    {
        world.Del<RequiresAmmo>(unit);
        world.Del<RequiresFirstAid>(unit);
        world.Del<RequiresWater>(unit);
        world.Del<RequiresMagicHeal>(unit);
        world.LoseColor(unit);
        world.EndAction(unit);
    }

    /// <summary>Removes the colour of a waiting defender.</summary>
    public static void LoseColor(this BattleWorld world, Entity unit)
    {
        world.Del<GreenTimer>(unit);
        world.Del<YellowTimer>(unit);
        world.Del<RedTimer>(unit);
        world.Del<TookForTask>(unit);
    }

    /// <summary>What the defender is waiting for.</summary>
    public static InventoryItemType WantedItem(this BattleWorld world, Entity unit) =>
        world.TryGet<RequiresAmmo>(unit, out var ammo) ? ammo.type
        : world.Has<RequiresFirstAid>(unit) ? InventoryItemType.FirstAid
        : world.Has<RequiresWater>(unit) ? InventoryItemType.Water
        : world.Has<RequiresMagicHeal>(unit) ? InventoryItemType.MagicHeal
        : InventoryItemType.None;
}
