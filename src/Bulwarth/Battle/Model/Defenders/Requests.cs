/*
 * Derives a defender's open request from four components, which both methods must cover. If he had
 * several at once, WantedItem would name the first in its order: ammunition, first aid, water,
 * magic heal. With none of them it returns None.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public static class Requests
{
    /// <summary>Waits for an item now, whatever it asked for before.</summary>
    public static bool HasOpenRequest(this BattleWorld world, Entity unit) =>
        world.Has<RequiresAmmo>(unit) || world.Has<RequiresFirstAid>(unit) || world.Has<RequiresWater>(unit)
        || world.Has<RequiresMagicHeal>(unit);

    /// <summary>What it waits for now.</summary>
    public static InventoryItemType WantedItem(this BattleWorld world, Entity unit) =>
        world.TryGet<RequiresAmmo>(unit, out var ammo) ? ammo.type
        : world.Has<RequiresFirstAid>(unit) ? InventoryItemType.FirstAid
        : world.Has<RequiresWater>(unit) ? InventoryItemType.Water
        : world.Has<RequiresMagicHeal>(unit) ? InventoryItemType.MagicHeal
        : InventoryItemType.None;
}
