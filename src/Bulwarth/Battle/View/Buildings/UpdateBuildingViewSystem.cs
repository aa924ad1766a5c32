/*
 * Copies the state of all buildings but the barracks to their houses and signs on each run. The
 * product that the signs still show from the run before serves as memory, by which a newly
 * finished item is noticed and announced.
 */
namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>Shows the buildings' products, and lights up the building whose item the commandant should have brought.</summary>
public sealed class UpdateBuildingViewSystem(BattleWorld world) : ISystem
{
    /// <summary>
    /// UpdateBarrackViewSystem sets the taps and sparks of the barracks by other rules, so
    /// including them here would make the two systems overwrite each other.
    /// </summary>
    private readonly Filter buildings = world.Filter<BuildingView>().Without<Barracks>();
    private readonly Filter emptyHanded = world.Filter<Commandant>().With<WrongItem>();
    private readonly Filter superProduction = world.Filter<SuperProductionBooster>();

    public void Run()
    {
        var needed = emptyHanded.IsEmpty ? InventoryItemType.None : world.Get<WrongItem>(emptyHanded.First).neededItem;
        foreach (var building in buildings)
        {
            var house = world.Get<BuildingView>(building).controller;
            var signs = world.Get<BuildingView>(building).signs;
            // The check for None matters because ItemOf returns None for types without an item,
            // which would otherwise match when nothing is needed.
            house.Highlight = needed != InventoryItemType.None && needed == ItemOf(building);
            house.ActiveBooster = !superProduction.IsEmpty && IsAtWork(building);
            // Except for the armory, these buildings take taps even while they are blocked.
            house.TakesTaps = !world.Has<Queued>(building) && !(world.Has<Blocked>(building) && world.Has<Armory>(building));
            signs.Active = !world.Has<Blocked>(building);
            var product = world.TryGet<ProducedItem>(building, out var made) ? made.item : InventoryItemType.None;
            // Only the step from no item to some item counts, so a waiting product doesn't jump
            // and sound on every run. This has to come before the signs receive the new product.
            if (signs.Product == InventoryItemType.None && product != InventoryItemType.None)
            {
                house.Jump();
                house.Stage.Sound.Play(Sounds.ItemReady);
            }

            signs.Product = product;
        }
    }

    /// <summary>
    /// Item producers are at work while they have an ItemProduction, the others while they perform
    /// an action.
    /// </summary>
    private bool IsAtWork(Entity building) =>
        world.Has<ItemProducer>(building) ? world.Has<ItemProduction>(building) : world.Has<PerformsAction>(building);

    private InventoryItemType ItemOf(Entity building) => (BuildingType)world.Get<Placement>(building).placeId switch
    {
        BuildingType.Hospital => InventoryItemType.FirstAid,
        BuildingType.Armory => InventoryItemType.Arrows,
        BuildingType.Guild => InventoryItemType.Bottles,
        BuildingType.Warehouse => InventoryItemType.Projectile,
        BuildingType.Well => InventoryItemType.Water,
        BuildingType.Obelisk => InventoryItemType.MagicHeal,
        _ => InventoryItemType.None,
    };
}
