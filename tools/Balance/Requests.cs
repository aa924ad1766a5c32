/*
 * Reads a defender's components to tell which item he asks for and how much of his time is left.
 * The time share is 1 when he performs no action or its timer entity has no Timer; with 3 of 12
 * left it is 0.25.
 */
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Engine.Entities;
using Timer = Tarrowind.Bulwarth.Battle.Model.Components.Time.Timer;

namespace Tarrowind.Balance;

/// <summary>What the sign over a defender's head says.</summary>
internal static class Requests
{
    /// <summary>
    /// The first match wins: a defender with both RequiresAmmo and RequiresWater wants ammunition.
    /// </summary>
    public static InventoryItemType WantedItem(this BattleWorld world, Entity defender) =>
        world.TryGet<RequiresAmmo>(defender, out var ammo) ? ammo.type
        : world.Has<RequiresFirstAid>(defender) ? InventoryItemType.FirstAid
        : world.Has<RequiresWater>(defender) ? InventoryItemType.Water
        : world.Has<RequiresMagicHeal>(defender) ? InventoryItemType.MagicHeal
        : InventoryItemType.None;

    /// <summary>The share of his patience.</summary>
    public static float TimeLeft(this BattleWorld world, Entity defender) =>
        world.TryGet<PerformsAction>(defender, out var action) && world.TryGet<Timer>(action.timerEntity, out var timer)
            ? timer.timeLeft / timer.duration
            : 1;
}
