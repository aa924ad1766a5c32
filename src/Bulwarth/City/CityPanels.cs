using Tarrowind.Bulwarth.City.Controller.Map;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Target = Tarrowind.Bulwarth.Tutorial.TargetFingerPointTutorial;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Panels;

/// <summary>
/// The situations of the city that the tutorial can wait for, and what it can ask the player to do in them. A lesson in which
/// the player buys something starts only once they can pay for it.
/// </summary>
public sealed class CityPanels(WorldManagers world, CityView city)
{
    private const float SecondsToSeePurchase = 1;

    /// <summary>The screen on which the latest step was shown; null once it is closed.</summary>
    private Screen? lessonScreen;

    private Screen? Front => city.Screens.Current;

    private TownView Town => city.Town;

    /// <param name="isOpen">Returns false once the player is leaving the city.</param>
    public TutorialController Teach(Func<bool> isOpen)
    {
        city.Screens.ScreenChanged += _ =>
        {
            if (lessonScreen is { IsShown: false })
                lessonScreen = null;
        };
        world.Tutorial.SkipMissedSteps(LessonPlace.City);
        var panels = InTown().Select(panel => panel with { IsBehindScreen = () => city.Screens.IsBusy }).Concat(OnScreens());
        var lessons = new TutorialController(world.Tutorial, city, LessonPlace.City, panels, isOpen);
        lessons.OnPaused += _ => lessonScreen = Front;
        lessons.Add(new WayOnFinger(() =>
            lessons.Shown == null && isOpen() && (Front == lessonScreen || lessons.WaitsBehindScreen) ? WayOn() : null));
        return lessons;
    }

    private static PanelAction Press(Func<Target?> find) => new(find, static button => ((Clickable)button).Click());

    /// <summary>A situation with one button, which the player may be asked to click.</summary>
    private static BasePanel Pressable(string name, string action, Func<Target?> find) =>
        new(name, find) { Actions = { [action] = Press(find) } };

    /// <summary>A situation in which the player may be asked to enter a building.</summary>
    private static BasePanel Entrance(string name, string action, Clickable door, Func<House> house, Func<bool> holds) =>
        new(name, holds) { Actions = { [action] = Enter(door, house) } };

    private static PanelAction Enter(Clickable door, Func<House> house) =>
        new(() => Walls(house()), _ => door.Click());

    private static Target? Walls(House house) => house.IsRunning ? Target.Box(house.Walls) : null;

    private static Target? Usable(Clickable? button) =>
        button is { IsRunning: true, IsInteractable: true } ? Target.Box(button) : null;

    private Target? NewCastle(int castle) =>
        world.Battles.NewCastle(world.Config) == castle ? Side(city.MapButton) : null;

    private static Target? Side(CitySideButton side) =>
        side is { IsRunning: true, IsUnlocked: true } ? Target.Circle(side.Button, radius: 31) : null;

    private IEnumerable<BasePanel> InTown() =>
    [
        new("CityPanel", static () => true)
        {
            Actions =
            {
                ["OpenTownHall"] = Enter(Town.TownHall.Door, () => Town.Scenery.TownHall),
                ["OpenBarracks"] = Enter(Town.Barracks.Door, () => Town.Scenery.Barracks),
                ["OpenWall"] = Enter(Town.Wall.Door, () => Town.Scenery.Gate),
                ["OpenRoulette"] = Enter(Town.Fortune.Door, () => Town.Scenery.Tent),
                ["OpenMap"] = Press(() => Side(city.MapButton)),
                ["StartBattle"] = Press(WayToBattle),
            },
        },
        // Waits until no upgrade is affordable. The step is skipped if the player is already choosing boosters.
        new("CityPanel/AllSpent", IsAllSpent)
        {
            Actions = { ["StartBattle"] = Press(WayToBattle) with { IsDone = () => Front is SelectBoosterScreen } },
        },
        Entrance("UpgradesUnlockedPanel", "OpenBarracks", Town.Barracks.Door, () => Town.Scenery.Barracks,
            () => Sells(Town.Barracks, UpgradeType.Archer, Currency.Gold)),
        Entrance("TownHallUnlockedPanel", "OpenTownHall", Town.TownHall.Door, () => Town.Scenery.TownHall,
            () => Sells(Town.TownHall, UpgradeType.AddUnitsDmg, Currency.SkillPoints)),
        new("WallUnlockedPanel", () => Sells(Town.Wall, UpgradeType.Wall, Currency.Gold))
        {
            Actions = { ["OpenWall"] = Enter(Town.Wall.Door, () => Town.Scenery.Gate) with { IsDone = HasStrongerWall } },
        },
        Entrance("GoldMineUnlockedPanel", "OpenMine", Town.Mine.Door, () => Town.Scenery.Mine, () => Town.Mine.IsUnlocked),
        Entrance("FortuneUnlockedPanel", "OpenFortune", Town.Fortune.Door, () => Town.Scenery.Tent,
            () => world.Fortune.State.FreeSpins > 0),
        new("FortunePanel/Tent", () => Walls(Town.Scenery.Tent)),
        Pressable("ArtifactsUnlockedPanel", "OpenArtifacts",
            () => Side(city.ArtifactsButton) is { } side && HasHelmetToWear() ? side : null),
        Pressable("MapUnlockedPanel", "OpenMap", () => NewCastle(2)),
        Pressable("ThirdCastleUnlockedPanel", "OpenMap", () => NewCastle(3)),
        Pressable("ClansUnlockedPanel", "OpenClans", () => Side(city.ClansButton)),
        new("UnlockedAllTowersPanel", () => world.Tutorial.Wave >= world.Config.collections.castles[1].deferTowersWave)
        {
            Actions = { ["StartBattle"] = Press(WayToBattle) },
        },
        new("LivesPanel", () => Target.Box(city.Hearts)),
        // The steward advises buying upgrades, so one must be affordable.
        new("FirstDeathPanel", () => HasLostLife() && !IsAllSpent() ? Target.Box(city.Hearts) : null),
    ];

    private IEnumerable<BasePanel> OnScreens() =>
    [
        Pressable("BarracksPanel", "Buy", () => Price<BarracksScreen>(UpgradeType.Archer, Currency.Gold)),
        Pressable("TownhallPanel", "Buy", () => Price<TownHallScreen>(UpgradeType.AddUnitsDmg, Currency.SkillPoints)),
        new("TownhallPanel/Repairs", () => Front is TownHallScreen hall ? Target.Box(hall.Item(UpgradeType.TowerHeal)) : null),
        new("WallPanel", () => Front is WallScreen)
        {
            Actions =
            {
                ["Buy"] = new(() => Price<WallScreen>(UpgradeType.Wall, Currency.Gold), BuyAndClose) { IsDone = HasStrongerWall },
            },
        },
        new("GoldMinePanel", () => Front is GoldMineScreen)
        {
            Actions = { ["OnButtonTake"] = Press(() => Usable((Front as GoldMineScreen)?.TakeButton)) },
        },
        // If the player leaves the mine at once, the lesson continues in front of it.
        new("GoldMinePanel/Emptied",
            () => Front is GoldMineScreen mine ? Target.Box(mine.CapacityUpgrade) : Walls(Town.Scenery.Mine))
        {
            IsBehindScreen = () => city.Screens.IsBusy && Front is not GoldMineScreen,
        },
        Pressable("FortunePanel", "Spin", () => Usable((Front as FortuneScreen)?.FreeSpinButton)),
        Pressable("ArtifactsPanel", "Set",
            () => Front is ArtifactScreen { Items: [var first, ..] } ? Usable(first.ActivateButton) : null),
        new("MapPanel", () => Front is MapAlertController)
        {
            Actions =
            {
                ["SelectSecondCastle"] = Press(() => Usable(OnMap(castle: 2)?.BeatOffButton)),
                ["SelectThirdCastle"] = Press(() => Usable(OnMap(castle: 3)?.BeatOffButton)),
                ["TakeGold"] = Press(() => Usable(OnMap(castle: 2)?.MoneyController.TakeButton)),
            },
        },
        // Only for several tasks: a single one is explained beside its picture anyway.
        Pressable("SelectBoostersPanel", "TapOnTask",
            () => Front is SelectBoosterScreen { Tasks.TaskViews: [var first, _, ..] } ? Target.Box(first) : null),
        Pressable("BoosterSpeedPanel", "SelectSpeedBooster", () => Slot(BoosterType.SuperSpeed)),
        Pressable("BoosterProductionPanel", "SelectProductionBooster", () => Slot(BoosterType.SuperProduction)),
        Pressable("BoosterDamagePanel", "SelectDamageBooster", () => Slot(BoosterType.SuperDamage)),
    ];

    /// <summary>The button that leads on from the frontmost screen.</summary>
    private Clickable? WayOn() => Front switch
    {
        AnnouncementScreen news => news.WayOut,
        FortuneScreen { IsReady: false } wheel => wheel.TakeButton,
        SelectBoosterScreen tent when tent == lessonScreen => tent.BattleButton,
        _ => Front?.CloseButton,
    };

    private void BuyAndClose(SceneObject button)
    {
        var screen = Front!;
        ((Clickable)button).Click();
        city.Later(SecondsToSeePurchase, () =>
        {
            if (Front == screen)
                screen.Hide();
        });
    }

    private Target? WayToBattle() => world.Lives.CanFight ? Target.Box(city.ToBattle.Button) : null;

    private bool IsAllSpent() => Town.Buildings.All(static building => building.UpgradesCount == 0);

    private bool Sells(BuildingWithCounter building, UpgradeType upgrade, Currency currency) =>
        building.IsUnlocked && world.UpgradeShop.CanPay(upgrade, currency);

    private bool HasStrongerWall() => world.UpgradeShop.GetUpgradeLevel(UpgradeType.Wall) > 0;

    private Target? Price<TScreen>(UpgradeType upgrade, Currency currency) where TScreen : UpgradesScreen =>
        Front is TScreen screen && world.UpgradeShop.CanPay(upgrade, currency)
            ? Usable(currency == Currency.Gold ? screen.Item(upgrade).GoldButton : screen.Item(upgrade).TokenButton)
            : null;

    private MapCastleController? OnMap(int castle) => (Front as MapAlertController)?.Castles[castle - 1];

    private Target? Slot(BoosterType booster)
    {
        if (Front is not SelectBoosterScreen tent)
            return null;

        for (var i = 0; i < tent.Boosters.Count; i++)
            if (tent.Boosters[i] is { Selected: false, Unlocked: true } slot && slot.Booster == booster && slot.HasBooster())
                return Target.Box(slot);
        return null;
    }

    /// <summary>Only helmets count, as the artifacts screen opens with them.</summary>
    private bool HasHelmetToWear() =>
        world.Artifacts.WornIn(ArtifactSlotType.Helmet) == null && world.Artifacts.OwnedFor(ArtifactSlotType.Helmet).Any();

    /// <summary>
    /// Whether a heart is missing after a defeat in the current wave. In the second wave, only after two defeats: the steward has
    /// plenty else to say there.
    /// </summary>
    private bool HasLostLife() => world.Lives.State.Hearts < world.Lives.State.MaxHearts && !world.Lives.IsImmortal()
        && world.Analytics.AttemptsToWin >= (world.Battles.Level == 1 ? 3 : 2);
}
