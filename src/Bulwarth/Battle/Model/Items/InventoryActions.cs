namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>What the commandant's hands hold, take and let go.</summary>
public static class InventoryActions
{
    /// <summary>Seconds that a hand takes to let go, for its animation. Only then is it empty.</summary>
    private const float HandDelay = 0.2f;

    public static bool HasEmptySlots(this BattleWorld world, Inventory inventory) => world.FindEmptySlot(inventory).IsAlive;

    public static Entity FindEmptySlot(this BattleWorld world, Inventory inventory)
    {
        foreach (var slot in inventory.slots)
            if (!world.Has<Item>(slot))
                return slot;
        return Entity.None;
    }

    /// <summary>Whether the commandant holds such an item. One that he's letting go doesn't count.</summary>
    public static bool HasItemByType(this BattleWorld world, Inventory inventory, InventoryItemType type)
    {
        foreach (var slot in inventory.slots)
            if (world.HeldIn(slot) == type)
                return true;
        return false;
    }

    public static InventoryItemType GetTypeInSlot(this BattleWorld world, Entity slot) =>
        world.Has<ArrowsItem>(slot) ? InventoryItemType.Arrows
        : world.Has<FirstAidItem>(slot) ? InventoryItemType.FirstAid
        : world.Has<BottleItem>(slot) ? InventoryItemType.Bottles
        : world.Has<ProjectileItem>(slot) ? InventoryItemType.Projectile
        : world.Has<WaterItem>(slot) ? InventoryItemType.Water
        : world.Has<MagicHealItem>(slot) ? InventoryItemType.MagicHeal
        : InventoryItemType.None;

    /// <summary>What the hand holds; None as soon as it begins to let go.</summary>
    public static InventoryItemType HeldIn(this BattleWorld world, Entity slot) =>
        world.Has<LetsGo>(slot) ? InventoryItemType.None : world.GetTypeInSlot(slot);

    /// <summary>Whether one of the hands is letting go of its item.</summary>
    public static bool IsLettingGo(this BattleWorld world, Inventory inventory)
    {
        foreach (var slot in inventory.slots)
            if (world.Has<LetsGo>(slot))
                return true;
        return false;
    }

    /// <summary>Puts the item into the first empty hand. There must be one.</summary>
    public static void AddItem<T>(this BattleWorld world, Inventory inventory) where T : struct
    {
        var slot = world.FindEmptySlot(inventory);
        world.Add<Item>(slot);
        world.Add<T>(slot);
    }

    /// <summary>Hands over the first item of this type. Tries one hand after the other, <see cref="HandDelay"/> apart.</summary>
    public static void TakeItemByType(this BattleWorld world, Inventory inventory, InventoryItemType type) =>
        TakeFrom(world, inventory.slots, 0, type);

    /// <summary>Throws away what a hand holds. Does nothing if the hand is empty or already letting go.</summary>
    public static void DropSlotItem(this BattleWorld world, Entity slot)
    {
        if (!world.Has<Item>(slot) || world.Has<LetsGo>(slot))
            return;
        world.Add<ForceDropped>(slot);
        LetGo(world, slot);
    }

    public static InventoryItemType GetAmmoType(WallUnitType unitType) => unitType switch
    {
        WallUnitType.Archer => InventoryItemType.Arrows,
        WallUnitType.Thrower => InventoryItemType.Projectile,
        WallUnitType.Magician => InventoryItemType.Bottles,
        _ => InventoryItemType.None,
    };

    private static void TakeFrom(BattleWorld world, List<Entity> slots, int hand, InventoryItemType type)
    {
        if (hand == slots.Count)
            return;
        if (world.HeldIn(slots[hand]) == type)
        {
            LetGo(world, slots[hand]);
            return;
        }

        world.Add<Dropped>(slots[hand]);
        world.After(HandDelay, () => TakeFrom(world, slots, hand + 1, type));
    }

    private static void LetGo(BattleWorld world, Entity slot)
    {
        world.Add<Dropped>(slot);
        world.Add<LetsGo>(slot);
        world.After(HandDelay, () =>
        {
            world.Del<LetsGo>(slot);
            world.Del<Item>(slot);
            world.Del<ArrowsItem>(slot);
            world.Del<BottleItem>(slot);
            world.Del<ProjectileItem>(slot);
            world.Del<FirstAidItem>(slot);
            world.Del<WaterItem>(slot);
            world.Del<MagicHealItem>(slot);
        });
    }
}
