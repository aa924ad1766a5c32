using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Target = Tarrowind.Bulwarth.Tutorial.TargetFingerPointTutorial;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Panels;

/// <summary>
/// The situations of the city that the tutorial can wait for, and what it can ask the player to do in them. A lesson leads into
/// a screen only when what it will point at there can be had.
/// </summary>
/// <param name="startBattle">Sets off without the reminder of upgrades.</param>
public sealed class CityPanels(WorldManagers world, CityView city, Action startBattle)
{
    private const float HouseRadius = 62, SecondsToSeePurchase = 1;

    private Screen? front;

    private bool IsInTown => !city.Screens.IsBusy;

    private TownView Town => city.Town;

    /// <param name="isOpen">False once the player is on the way out.</param>
    public TutorialController Teach(Func<bool> isOpen)
    {
        city.Screens.ScreenChanged += _ => front = city.Screens.Current;
        world.Tutorial.SkipMissedSteps(static _ => true);
        return new TutorialController(world.Tutorial, city, Create(), isOpen);
    }

    private static PanelAction Press(Func<Target?> find) => new(find, static button => ((Clickable)button).Click());

    /// <summary>A situation that asks for a click on its own subject.</summary>
    private static BasePanel Pressable(string name, string action, Func<Target?> find) =>
        new(name, find) { Actions = { [action] = Press(find) } };

    /// <summary>A building whose sign leads inside.</summary>
    private static BasePanel Entrance(string name, string action, Clickable door, Func<SceneObject> building, Func<bool> holds) =>
        new(name, holds) { Actions = { [action] = Enter(door, building) } };

    private static PanelAction Enter(Clickable door, Func<SceneObject> building) =>
        new(() => Target.Circle((Widget)building().Children[0], HouseRadius), _ => door.Click());

    private static Target? Usable(Clickable? button) =>
        button is { IsRunning: true, IsInteractable: true } ? Target.Box(button) : null;

    private IEnumerable<BasePanel> Create() =>
    [
        // The town.
        new("CityPanel", () => IsInTown)
        {
            Actions =
            {
                ["OpenTownHall"] = Enter(Town.TownHall.Door, () => Town.Scenery.TownHall),
                ["StartBattle"] = new(() => world.Lives.CanFight ? Target.Box(city.ToBattle.Button) : null, _ => startBattle()),
            },
        },
        Entrance("UpgradesUnlockedPanel", "OpenBarracks", Town.Barracks.Door, () => Town.Scenery.Barracks,
            () => Sells(Town.Barracks, UpgradeType.Archer, Payment.Gold)),
        Entrance("TownHallUnlockedPanel", "OpenTownHall", Town.TownHall.Door, () => Town.Scenery.TownHall,
            () => Sells(Town.TownHall, UpgradeType.AddUnitsDmg, Payment.SkillPoints)),
        Entrance("WallUnlockedPanel", "OpenWall", Town.Wall.Door, () => Town.Scenery.Gate,
            () => Sells(Town.Wall, UpgradeType.Wall, Payment.Gold)),
        Entrance("GoldMineUnlockedPanel", "OpenMine", Town.Mine.Door, () => Town.Scenery.Mine,
            () => IsInTown && Town.Mine.IsUnlocked),
        Entrance("FortuneUnlockedPanel", "OpenFortune", Town.Fortune.Door, () => Town.Scenery.Tent,
            () => IsInTown && world.Fortune.IsOpen && world.Fortune.State.FreeSpins > 0),
        Pressable("ArtifactsUnlockedPanel", "OpenArtifacts",
            () => Side(city.ArtifactsButton) is { } side && HasHelmetToWear() ? side : null),
        Pressable("MapUnlockedPanel", "OpenMap", () => city.MapButton.HasSeveralCastles ? Side(city.MapButton) : null),
        Pressable("ClansUnlockedPanel", "OpenClans", () => Side(city.ClansButton)),
        new("UnlockedAllTowersPanel",
            () => IsInTown && world.Tutorial.Wave >= world.Config.collections.castles.GetById(1)!.deferTowersWave),
        new("LivesPanel", () => IsInTown ? Target.Box(city.Hearts) : null),
        new("FirstDeathPanel", () => IsInTown && HasLostLife() ? Target.Box(city.Hearts) : null),

        // Its screens.
        Pressable("BarracksPanel", "Buy", () => Price<BarracksScreen>(UpgradeType.Archer, Payment.Gold)),
        Pressable("TownhallPanel", "Buy", () => Price<TownHallScreen>(UpgradeType.AddUnitsDmg, Payment.SkillPoints)),
        new("TownhallPanel/Repairs", () => front is TownHallScreen hall ? Target.Box(hall.Item(UpgradeType.TowerHeal)) : null),
        new("WallPanel", () => front is WallScreen)
        {
            Actions = { ["Buy"] = new(() => Price<WallScreen>(UpgradeType.Wall, Payment.Gold), BuyAndClose) },
        },
        new("GoldMinePanel", () => front is GoldMineScreen)
        {
            Actions = { ["OnButtonTake"] = Press(() => Usable((front as GoldMineScreen)?.TakeButton)) },
        },
        Pressable("FortunePanel", "Spin", () => Usable((front as FortuneScreen)?.FreeSpinButton)),
        Pressable("ArtifactsPanel", "Set",
            () => front is ArtifactScreen { Items: [var first, ..] } ? Usable(first.ActivateButton) : null),
        Pressable("MapPanel", "SelectSecondCastle", () => Usable((front as MapAlertController)?.Castles[1].BeatOffButton)),
        Pressable("BoosterSpeedPanel", "SelectSpeedBooster", () => Slot(BoosterType.SuperSpeed)),
        Pressable("BoosterProductionPanel", "SelectProductionBooster", () => Slot(BoosterType.SuperProduction)),
        Pressable("BoosterDamagePanel", "SelectDamageBooster", () => Slot(BoosterType.SuperDamage)),
    ];

    private void BuyAndClose(SceneObject button)
    {
        var screen = front!;
        ((Clickable)button).Click();
        city.Later(SecondsToSeePurchase, () =>
        {
            if (front == screen)
                screen.Hide();
        });
    }

    private bool Sells(BuildingWithCounter building, UpgradeType upgrade, Payment payment) =>
        IsInTown && building.IsUnlocked && world.UpgradeShop.CanPay(upgrade, payment);

    private Target? Side(CitySideButton side) => IsInTown && side.IsUnlocked ? Target.Circle(side.Button, radius: 31) : null;

    private Target? Price<TScreen>(UpgradeType upgrade, Payment payment) where TScreen : UpgradesScreen =>
        front is TScreen screen && world.UpgradeShop.CanPay(upgrade, payment)
            ? Usable(payment == Payment.Gold ? screen.Item(upgrade).GoldButton : screen.Item(upgrade).TokenButton)
            : null;

    private Target? Slot(BoosterType booster)
    {
        if (front is not SelectBoosterScreen tent || !world.Boosters.IsUnlocked(booster))
            return null;

        for (var i = 0; i < tent.Boosters.Count; i++)
            if (tent.Boosters[i] is { Selected: false } slot && slot.Booster == booster && slot.HasBooster())
                return Target.Box(slot);
        return null;
    }

    /// <summary>The screen of the artifacts opens on the helmets.</summary>
    private bool HasHelmetToWear() =>
        world.Artifacts.WornIn(ArtifactSlotType.Helmet) == null && world.Artifacts.OwnedFor(ArtifactSlotType.Helmet).Any();

    /// <summary>Before the second wave the steward has enough to tell, unless the player keeps losing.</summary>
    private bool HasLostLife() => world.Lives.State.Hearts < world.Lives.State.MaxHearts && !world.Lives.IsImmortal()
        && world.Analytics.AttemptsToWin >= (world.Battles.Level == 1 ? 3 : 2);
}
