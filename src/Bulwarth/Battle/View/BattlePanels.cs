using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.View;
using Target = Tarrowind.Bulwarth.Tutorial.TargetFingerPointTutorial;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Panels;

/// <summary>The situations of a battle that the tutorial can wait for, and what it can ask the player to do in them.</summary>
public sealed class BattlePanels(BattleSession battle, HeadUpDisplay display)
{
    private const float AlmostBeaten = 0.05f, SecondsBetweenBoosters = 1.5f, RestSeconds = 4, InSightX = 30, WholeGiantX = 60;

    /// <summary>An archer won't need arrows soon if at least this fraction of the time to his next request is left.</summary>
    private const float Plenty = 0.5f;

    /// <summary>The lessons on yellow requests: one for first aid, one for the rest. Completing one cancels the other.</summary>
    private static readonly string[] yellowLessons = ["605317056014e4b1cb8f09e3072e2db1", "858779221ac88f14a87131d85c14bef6"];

    private static readonly string[] redLessons = ["0086d60076aef4dd0b2b3772d717de53", "0a28f3fc103e68c409b3228cfc6559bc"];

    private readonly BattleWorld world = battle.World;
    private readonly Filter decided = battle.World.Filter<BattleFinish>(), commandants = battle.World.Filter<Inventory>();
    private readonly Filter buildings = battle.World.Filter<BuildingView>(), towers = battle.World.Filter<TowerView>();
    private readonly Filter errands = battle.World.Filter<BuildingView>().With<Queued>().Without<Obelisk>();
    private readonly Filter defenders = battle.World.Filter<WallUnitView>().Without<Dead>();
    private readonly Filter walking = battle.World.Filter<WallUnitView>().With<MovesToPosition>();
    private readonly Filter placed = battle.World.Filter<WallUnitView>().With<AssignedToPlatform>().Without<MovesToPosition>();
    private readonly Filter waiting =
        battle.World.Filter<WallUnitView>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    private readonly Filter free = battle.World.FreePlatforms(), marked = battle.World.Filter<TowerView>().With<Marked>();
    private readonly Filter ruins = battle.World.Filter<TowerView>().With<Destroying>().Without<PreparesDestroy>();
    private readonly Filter fires = battle.World.Filter<TowerView>().With<Fire>();
    private readonly Filter heaps = battle.World.Filter<LootView>().With<Gold>().Without<Dead>();
    private readonly Filter trophies = battle.World.Filter<LootView>().With<Trophy>().Without<Dead>();
    private readonly Filter trophyTasks = battle.World.Filter<TakeTrophyTask>();
    private readonly Filter giants = battle.World.Filter<EnemyView>().With<Boss>().Without<Dead>();
    private readonly Filter enemies = battle.World.Filter<EnemyView>().Without<Dead>();
    private readonly Filter armies = battle.World.Filter<Model.Components.Enemies.Enemies>().With<Health>();
    private readonly Filter boosterLessons = battle.World.Filter<TutorialBooster>();

    private Entity underRepair = Entity.None;

    private Inventory Hands => world.Get<Inventory>(commandants.First);

    /// <summary>Creates the lessons, which pause the battle. None is shown over a screen or in a decided battle.</summary>
    public TutorialController Teach(BattleScene scene, BattleScreenSystem screens)
    {
        var lessons = new TutorialController(
            battle.Tutorial, scene, LessonPlace.Battle, Create(), () => screens.Current == null && decided.IsEmpty)
        {
            RestSeconds = RestSeconds,
        };
        lessons.OnPaused += battle.Manager.OnPaused;
        // Hides the tools while the steward stands in front of them.
        lessons.OnPaused += isShown =>
            display.Tools.Active = !isShown || lessons.Shown is not AlertTutorialPanel { HasSteward: true };
        battle.Tutorial.SkipMissedSteps(LessonPlace.Battle);
        return lessons;
    }

    private static PanelAction Tap(Func<Target?> find) => new(find, static area => ((TapArea)area).ForceClick());

    /// <summary>A situation with a target that the player may be asked to tap.</summary>
    private static BasePanel Tappable(string name, Func<Target?> find, Func<bool>? isDone = null) =>
        new(name, find) { Actions = { ["OnClick"] = Tap(find) with { IsDone = isDone } } };

    /// <summary>A situation in which the player may be asked to tap a hand's button, to throw away the item in it.</summary>
    private static BasePanel Hand(string name, Func<Target?> find) =>
        new(name, find) { Actions = { ["OnClick"] = new(find, static hand => ((Clickable)hand).Click()) } };

    private IEnumerable<BasePanel> Create()
    {
        Dictionary<string, PanelAction> yard = new()
        {
            ["BarracksClick"] = Train(),
            ["ArmoryClick"] = Fetch(BuildingType.Armory, InventoryItemType.Arrows),
            ["WarehouseClick"] = Fetch(BuildingType.Warehouse, InventoryItemType.Projectile),
            ["GuildClick"] = Fetch(BuildingType.Guild, InventoryItemType.Bottles),
            ["OrderKit"] = Tap(IdleHospital) with { IsDone = () => IdleHospital() == null },
            ["HospitalClick"] = Fetch(BuildingType.Hospital, InventoryItemType.FirstAid),
            ["WellClick"] = Fetch(BuildingType.Well, InventoryItemType.Water),
            ["GrailClick"] = Fetch(BuildingType.Obelisk, InventoryItemType.MagicHeal),
            ["CancelArmory"] = Tap(UselessErrand),
        };

        return
        [
            new("BattlePanel", static () => true) { Actions = yard },
            new("CommandantPanel", Commandant),
            new("HospitalPanel", () => House(Building(BuildingType.Hospital))),
            new("ObeliskPanel", () => House(Building(BuildingType.Obelisk))),

            // Defenders.
            Tappable("UnitPanel", WaitingDefender),
            Tappable("ThrowerPanel", () => Defender(WallUnitType.Thrower)),
            Tappable("MagicianPanel", () => Defender(WallUnitType.Magician)),
            new("TowerMarkersPanel", () => !marked.IsEmpty)
            {
                Actions =
                {
                    ["OnClick"] = Tap(() => Tower(marked.First)),
                    ["SelectUpperTower"] = Tap(() => MarkedTower(upwards: 1)),
                    ["SelectLowerTower"] = Tap(() => MarkedTower(upwards: -1)),
                },
            },
            new("TowerSpecialPanel", () => waiting.IsEmpty ? null : Figure(waiting.First))
            {
                Actions = { ["ClickAndClose"] = Tap(SpecialTower) },
            },

            // Their requests.
            Need("NeedAmmoPanel/Arrows", InventoryItemType.Arrows),
            Need("NeedAmmoPanel/Projectile", InventoryItemType.Projectile),
            Need("NeedAmmoPanel/Bottles", InventoryItemType.Bottles),
            Need("NeedFirstAidPanel", InventoryItemType.FirstAid),
            Need("NeedWaterPanel", InventoryItemType.Water),
            Need("NeedMagicPanel", InventoryItemType.MagicHeal),
            .. Enum.GetValues<InventoryItemType>().Where(static item => item != InventoryItemType.None).Select(Gimme),
            Tappable("FirstAidPanel", IdleHospital),
            new("YellowSectorPanel", () => Impatient<YellowTimer>(yellowLessons, wantsFirstAid: false)),
            new("YellowSectorFirstAidPanel", () => Impatient<YellowTimer>(yellowLessons, wantsFirstAid: true)),
            new("RedSectorPanel", () => Impatient<RedTimer>(redLessons, wantsFirstAid: false)),
            new("RedSectorFirstAidPanel", () => Impatient<RedTimer>(redLessons, wantsFirstAid: true)),

            // Towers.
            Tappable("TowerDamagePanel", () => Tower(ruins.First), isDone: IsRepairOrdered),
            Tappable("TowerRepairedPanel", RepairedTower),
            new("TowerFirePanel", () => Tower(fires.First))
            {
                Actions = new(yard) { ["OnClick"] = Tap(QuenchableTower) with { IsDone = IsQuenchingOrdered } },
            },

            // The field and the display.
            Tappable("GoldHeapPanel", () => Loot(heaps.First)),
            // Trophies count only where the wave asks for them.
            Tappable("TrophyPanel", () => trophyTasks.IsEmpty ? null : Loot(trophies.First)),
            new("GiantPanel", Giant),
            new("ArmyHpEndsPanel", () => IsArmyAlmostBeaten() ? Target.Box(display.Enemies) : null),
            new("SecondHandPanel", () => display.Hands.Count > 1 ? Button(display.Hands[1]) : null),
            Hand("InventoryPanel", () => world.HasEmptySlots(Hands) ? null : Button(display.Hands[0])),
            Hand("InventoryPanel/InTheWay", UselessItem),
            Booster("BoosterMagicPanel", "RunMagicWand", display.Boosters[0], isFirst: true),
            Booster("BoosterHurricanePanel", "RunHurricane", display.Boosters[1], isFirst: false),
        ];

        BasePanel Need(string name, InventoryItemType item) => new(name, () => Tower(TowerAskingFor(item))) { Actions = yard };
    }

    /// <summary>A situation in which the commandant carries what a defender is asking for.</summary>
    private BasePanel Gimme(InventoryItemType item) => Tappable($"GimmeItemPanel/{item}",
        () => world.HasItemByType(Hands, item) ? Tower(TowerAskingFor(item)) : null,
        isDone: () => world.HasItemByType(Hands, item) && TowerAskingFor(item) is { IsAlive: true } tower
            && world.Has<Queued>(tower));

    /// <summary>Taps the barracks, but only while no defender is walking or standing in the door.</summary>
    private PanelAction Train()
    {
        var barracks = Building(BuildingType.Barracks);
        return Tap(() => walking.IsEmpty && !world.Has<SpawnPositionTaken>(barracks) ? House(barracks) : null) with
        {
            IsDone = () => world.Has<UnitTraining>(barracks),
        };
    }

    /// <summary>Sends the commandant for an item, if he can take it. At the obelisk, he needs first aid to exchange.</summary>
    private PanelAction Fetch(BuildingType type, InventoryItemType item)
    {
        var building = Building(type);
        return Tap(() => building.IsAlive && !world.Has<Blocked>(building) && CanTake() ? House(building) : null) with
        {
            IsDone = () => building.IsAlive && (world.Has<Queued>(building) || world.HasItemByType(Hands, item)),
        };

        bool CanTake() =>
            type == BuildingType.Obelisk ? world.HasItemByType(Hands, InventoryItemType.FirstAid) : HasHandToSpare();
    }

    /// <summary>Whether a hand will still be free after all errands in the queue.</summary>
    private bool HasHandToSpare()
    {
        var empty = 0;
        foreach (var slot in Hands.slots)
            if (!world.Has<Item>(slot))
                empty++;
        return empty > errands.Count;
    }

    /// <summary>A situation in which the player tries a booster for free: it isn't taken from their stock.</summary>
    private BasePanel Booster(string name, string action, BoosterButtonView button, bool isFirst)
    {
        return new BasePanel(name, Find) { Actions = { [action] = new PanelAction(Find, Run) } };

        Target? Find() => boosterLessons.First is { IsAlive: true } lesson && world.HasFinishedAction(lesson)
            && world.Has<BoosterTutorialStarted>(lesson) != isFirst && (isFirst || IsEnemyInSight()) ? Button(button) : null;

        void Run(SceneObject _)
        {
            battle.State.instantBooster = button.BoosterType;
            world.Add<BoosterTutorialStarted>(boosterLessons.First);
            world.StartAction(boosterLessons.First, SecondsBetweenBoosters);
        }
    }

    /// <summary>The hurricane's lesson waits until there are enemies to blow away.</summary>
    private bool IsEnemyInSight()
    {
        foreach (var enemy in enemies)
            if (world.Get<Position>(enemy).position.X > InSightX)
                return true;
        return false;
    }

    private Target? Giant() => !giants.IsEmpty && world.Get<Position>(giants.First).position.X > WholeGiantX
        ? new Target(world.Get<EnemyView>(giants.First).controller, new Rect(0, 42, 0, 0).Grow(54))
        : null;

    private Target? Commandant() => world.TryGet<CommandantView>(commandants.First, out var view)
        ? new Target(view.controller, new Rect(0, 24, 0, 0).Grow(38))
        : null;

    /// <summary>An item that no defender asks for, while the commandant has no hand free for another.</summary>
    private Target? UselessItem() =>
        world.TryGet<CommandantView>(commandants.First, out var view) && view.controller.FullHands
        && display.Hands is [{ Item: not InventoryItemType.None } hand] && !TowerAskingFor(hand.Item).IsAlive
            ? Button(hand)
            : null;

    private Target? WaitingDefender()
    {
        foreach (var unit in defenders)
            if (world.Get<WallUnitView>(unit).controller.TapArea.Active && !world.Has<Selected>(unit))
                return Figure(unit);
        return null;
    }

    private Target? Defender(WallUnitType type)
    {
        foreach (var unit in defenders)
            if (world.Get<UnitType>(unit).type == type)
                return Figure(unit);
        return null;
    }

    /// <param name="upwards">1 for the uppermost tower, -1 for the lowest.</param>
    private Target? MarkedTower(int upwards)
    {
        var best = marked.First;
        foreach (var tower in marked)
            if (upwards * (HeightOf(tower) - HeightOf(best)) > 0)
                best = tower;
        return Tower(best);

        float HeightOf(Entity tower) => world.Get<BattlePlatform>(tower).unitPosition.Y;
    }

    /// <summary>A free tower that strengthens the kind of defender who is waiting.</summary>
    private Target? SpecialTower()
    {
        foreach (var tower in free)
            if (world.IsMadeFor(tower, waiting.First))
                return Tower(tower);
        return null;
    }

    private Target? QuenchableTower() => world.HasItemByType(Hands, InventoryItemType.Water) ? Tower(fires.First) : null;

    private bool IsQuenchingOrdered() => fires.First is { IsAlive: true } tower && world.Has<Queued>(tower)
        && world.HasItemByType(Hands, InventoryItemType.Water);

    /// <summary>The queue number on the armory, if it's above 1 and no archer needs arrows.</summary>
    private Target? UselessErrand() => Building(BuildingType.Armory) is { IsAlive: true } armory
        && world.TryGet<Queued>(armory, out var place) && place.order > 1 && HaveArchersPlenty()
            ? Target.Circle(world.Get<SequenceIndicatorView>(armory).view.TapArea, radius: 24)
            : null;

    /// <summary>False if an archer is asking for arrows, or soon will.</summary>
    private bool HaveArchersPlenty()
    {
        foreach (var unit in placed)
            if (world.Get<UnitType>(unit).type == WallUnitType.Archer
                && (world.HasOpenRequest(unit) ? world.Has<RequiresAmmo>(unit) : world.PartLeft(unit) < Plenty))
                return false;
        return true;
    }

    private Entity TowerAskingFor(InventoryItemType item)
    {
        foreach (var unit in placed)
            if (world.WantedItem(unit) == item)
                return world.PlatformOf(unit, towers);
        return Entity.None;
    }

    private Target? Impatient<TColor>(string[] lessons, bool wantsFirstAid) where TColor : struct
    {
        if (battle.Tutorial.CheckCountYellowRedSectorTutorialStep(lessons) != lessons.Length)
            return null;

        foreach (var unit in placed)
            if (world.HasOpenRequest(unit) && world.Has<TColor>(unit) && world.Has<RequiresFirstAid>(unit) == wantsFirstAid)
                return Tower(world.PlatformOf(unit, towers));
        return null;
    }

    /// <summary>The hospital, while neither it nor the commandant has first aid and none is being made.</summary>
    private Target? IdleHospital() => Building(BuildingType.Hospital) is { IsAlive: true } hospital
        && !world.Has<PerformsAction>(hospital) && !world.Has<WaitsForPerformer>(hospital) && !world.Has<ProducedItem>(hospital)
        && !world.HasItemByType(Hands, InventoryItemType.FirstAid) ? House(hospital) : null;

    private bool IsRepairOrdered() => !ruins.IsEmpty && (world.Has<Queued>(ruins.First) || world.Has<Heal>(ruins.First));

    private Target? RepairedTower()
    {
        foreach (var ruin in ruins)
            if (world.Has<Heal>(ruin))
                underRepair = ruin;
        return underRepair.IsAlive && !world.Has<Destroying>(underRepair) ? Tower(underRepair) : null;
    }

    private bool IsArmyAlmostBeaten() =>
        !armies.IsEmpty && world.Get<Health>(armies.First) is var health
        && health.currentAmount < health.startAmount * AlmostBeaten;

    /// <summary>The building, or none if it's locked or doesn't exist in this castle.</summary>
    private Entity Building(BuildingType type)
    {
        foreach (var building in buildings)
            if (world.Get<Placement>(building).placeId == (long)type)
                return building;
        return Entity.None;
    }

    private Target? House(Entity building) => building.IsAlive
        ? Target.Circle(world.Get<BuildingView>(building).controller.TapArea, radius: 52, rise: 4)
        : null;

    /// <summary>The tower, with its defender and his sign.</summary>
    private Target? Tower(Entity tower) =>
        tower.IsAlive ? Target.Circle(world.Get<TowerView>(tower).controller.TapArea, radius: 50, rise: 16) : null;

    /// <summary>The defender, with the sign above him.</summary>
    private Target Figure(Entity unit) => Target.Circle(world.Get<WallUnitView>(unit).controller.TapArea, radius: 52, rise: 8);

    private Target? Loot(Entity loot) =>
        loot.IsAlive ? Target.Circle(world.Get<LootView>(loot).controller.TapArea, radius: 30) : null;

    private static Target Button(ButtonView button) => Target.Circle(button, radius: 28);
}
