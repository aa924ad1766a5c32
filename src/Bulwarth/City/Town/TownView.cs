using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Bulwarth.City;

/// <summary>The town of the castle that the player is in, and the signs over its buildings that lead inside.</summary>
public sealed class TownView : Widget
{
    private readonly BattleSaveState save;
    private Town town;

    public TownView(WorldManagers world, CityScreenSystem screens)
    {
        (Anchor, save, town) = (Anchor.Fill, world.Battles, new Town(world.Battles.Castle));
        Buildings =
        [
            Barracks = new(world, screens.Barracks, unlockLevel: 1, screens.ShowBarracksScreen) { Position = new(418, 189) },
            TownHall = new(world, screens.TownHall, unlockLevel: 3, screens.ShowTownhallScreen)
            {
                Position = new(292, 275), FirstPulse = 1,
            },
            Wall = new(world, screens.Wall, unlockLevel: 3, screens.ShowWallScreen) { Position = new(505, 247), FirstPulse = 2 },
        ];
        Children = [town, new SceneObject { Children = Buildings }];
        OpenDoors();
    }

    public BuildingUpgradesCounterController Barracks { get; }

    public BuildingUpgradesCounterController TownHall { get; }

    public BuildingUpgradesCounterController Wall { get; }

    /// <summary>All that sell upgrades.</summary>
    public IReadOnlyList<BuildingWithCounter> Buildings { get; }

    /// <summary>The player has won.</summary>
    public void Welcome() => town.Welcome();

    protected override void OnEnabled() => save.CastleChosen += Follow;

    protected override void OnDisabled() => save.CastleChosen -= Follow;

    private void Follow(BattleSaveState chosen)
    {
        if (chosen.Castle == town.Castle)
            return;
        town.Destroy();
        town = Add(new Town(chosen.Castle));
        town.SiblingIndex = 0;
        OpenDoors();
    }

    /// <summary>A tap on a building does what a tap on its sign does.</summary>
    private void OpenDoors()
    {
        town.Barracks.AddComponent(new Entrance(Barracks.Door.Click));
        town.TownHall.AddComponent(new Entrance(TownHall.Door.Click));
        town.Gate.AddComponent(new Entrance(Wall.Door.Click));
    }
}
