/*
 * Shows the town of the player's castle as two layers: a Town with the painted buildings, and
 * signs that stand over them and open the screens. The constructor builds both from the same save,
 * then OpenDoors ties each painted building to the door of its sign. While the view is enabled, a
 * newly chosen castle makes Follow replace only the Town; the signs stay, so the new buildings
 * have to be tied to them again.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Fortune;
using Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.UI.Events;
using Building = Tarrowind.Bulwarth.Battle.UI.Views.BuildingUpgradesCounterController.BuildingType;

namespace Tarrowind.Bulwarth.City;

/// <summary>The town of the castle that the player is in, and the signs over its buildings that lead inside.</summary>
public sealed class TownView : Widget, IUpdate
{
    private readonly BattleSaveState save;

    public TownView(WorldManagers world, CityScreenSystem screens)
    {
        // The order matters from here on: Scenery and all signs must exist before OpenDoors, which
        // reads both.
        Anchor = Anchor.Fill;
        save = world.Battles;
        Scenery = new Town(save);
        Buildings =
        [
            Barracks = new(world, Building.Barrack, screens.Barracks, screens.ShowBarracksScreen)
            {
                Components = [Over(TownPlan.Barracks, 46, 76)],
            },
            TownHall = new(world, Building.TownHall, screens.TownHall, screens.ShowTownhallScreen)
            {
                Components = [Over(TownPlan.TownHall, 42, 100)],
            },
            Wall = new(world, Building.Wall, screens.Wall, screens.ShowWallScreen) { Components = [Over(TownPlan.Gate, 0, 64)] },
            Mine = new(world, screens.ShowGoldMineScreen) { Components = [Over(TownPlan.Mine, 40, 53)] },
        ];
        // Not part of Buildings, so code that goes through that list has to handle the fortune
        // sign separately.
        Fortune = new(world, screens.ShowFortuneScreen) { Components = [Over(TownPlan.Tent, 0, 16)] };
        Children = [Scenery, new SceneObject { Children = [.. Buildings, Fortune] }];
        OpenDoors();
    }

    /// <summary>Replaced when the player moves to another castle.</summary>
    internal Town Scenery { get; private set; }

    public BuildingUpgradesCounterController Barracks { get; }

    public BuildingUpgradesCounterController TownHall { get; }

    public BuildingUpgradesCounterController Wall { get; }

    public GoldMineBuildingController Mine { get; }

    public FortuneButtonController Fortune { get; }

    /// <summary>All buildings that sell upgrades.</summary>
    public IReadOnlyList<BuildingWithCounter> Buildings { get; }

    /// <summary>Celebrates a victory.</summary>
    public void Welcome() => Scenery.Welcome();

    /// <summary>
    /// Copied on each update, so a Scenery that has just been replaced gets the value too.
    /// </summary>
    public void Update() => Scenery.HasFreeSpin = Fortune.HasFreeSpin;

    protected override void OnEnabled() => save.CastleChosen += Follow;

    protected override void OnDisabled() => save.CastleChosen -= Follow;

    /// <summary>
    /// Passes on all the positions with the save, not a single position, because a sign outlives
    /// the move to another castle.
    /// </summary>
    private BuildingPositionController Over(Vector2[] building, float x, float y) =>
        new(save, building) { Offset = new Vector2(x, y) };

    private void Follow(BattleSaveState chosen)
    {
        // The event may name the castle that is already shown. Its scenery stays, and its doors
        // aren't subscribed a second time.
        if (chosen.Castle == Scenery.Castle)
            return;
        Scenery.Destroy();
        Scenery = Add(new Town(save));
        // Back to the first place, which the constructor gave it, so that the signs stay in front
        // of it.
        Scenery.SiblingIndex = 0;
        // The new Town has none of the handlers that were added to the old one. Without this, taps
        // on its buildings would do nothing.
        OpenDoors();
    }

    /// <summary>A tap on a building does what a tap on its sign does. Mine and tent appear together with their signs.</summary>
    private void OpenDoors()
    {
        Open(Scenery.Barracks, Barracks.Door);
        Open(Scenery.TownHall, TownHall.Door);
        Open(Scenery.Gate, Wall.Door);
        Open(Scenery.Mine, Mine.Door);
        Open(Scenery.Tent, Fortune.Door);
        Scenery.Mine.Active = Mine.Active;
        Scenery.Tent.Active = Fortune.Active;

        // Sends the tap through the sign's own door, so both ways in share whatever handlers the
        // door has.
        static void Open(SceneObject building, Clickable door) =>
            building.AddComponent(new PointerEvents()).onClick.Subscribe(_ => door.Click());
    }
}
