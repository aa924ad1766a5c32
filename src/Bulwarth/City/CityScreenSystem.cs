using Tarrowind.Bulwarth.City.Model;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>All screens of the city, each created when first needed, and the queue of those that open by themselves.</summary>
/// <param name="launcher">Null if no battle can start from this city.</param>
public sealed class CityScreenSystem(WorldManagers world, IBattleLauncher? launcher = null) : ScreenSystem, IUpdate
{
    private readonly Queue<Action> waiting = [];
    private AlertsFeature alerts = null!;

    public TownHallScreen TownHall => field ??= new(world);

    public BarracksScreen Barracks => field ??= new(world);

    public WallScreen Wall => field ??= new(world);

    public StoreAlertController Store => field ??= new(world, [.. BoosterShop.Permanent, .. BoosterShop.Instant]);

    public OfferScreen Offer => field ??= new(world);

    public NoLivesScreen NoLives => field ??= new(world, Launcher);

    public SelectBoosterScreen SelectBooster => field ??= new(world, Launcher.RemindOrStart, ShowBoosterStoreScreen);

    public UpgradeAlertBeforeIntoBattleScreen UpgradeAlert => field ??= new(world, Launcher);

    public GoldMineScreen GoldMine => field ??= new(world);

    public FortuneScreen Fortune => field ??= new(world);

    public MapAlertController Map => field ??= new(world, ShowGoldMineScreen);

    public ArtifactScreen Artifacts => field ??= new(world.Artifacts, world.Config, ShowFortuneScreen);

    public AnnouncementScreen Announcement => field ??= new(world.Announcements);

    /// <summary>Whether a screen covers the town, or is about to.</summary>
    public bool IsBusy => Current != null || waiting.Count > 0;

    private IBattleLauncher Launcher => launcher ?? throw new InvalidOperationException("This city has no way into battle.");

    public void ShowTownhallScreen() => ShowScreen(TownHall);

    public void ShowBarracksScreen() => ShowScreen(Barracks);

    public void ShowWallScreen() => ShowScreen(Wall);

    public void ShowGoldMineScreen() => ShowGoldMineScreen(world.Battles.Castle);

    /// <param name="castle">The castle whose mine to show. The player's current castle stays the same.</param>
    public void ShowGoldMineScreen(int castle)
    {
        GoldMine.Castle = castle;
        ShowScreen(GoldMine);
    }

    public void ShowFortuneScreen() => ShowScreen(Fortune);

    public void ShowMapScreen() => ShowScreen(Map);

    public void ShowArtifactScreen() => ShowScreen(Artifacts);

    /// <param name="isLocked">Shows what comes next, not what the last victory has unlocked.</param>
    public void ShowAnnouncementScreen(bool isLocked, Block? onHide)
    {
        Announcement.IsLocked = isLocked;
        Announcement.OnHide = onHide;
        ShowScreen(Announcement);
    }

    public void ShowStoreScreen() => ShowStoreScreen(0, CurrencyType.None, null);

    /// <summary>
    /// Opens the store at its gold and crystals. To return to the current screen afterwards, use <see cref="StoreVisits"/>.
    /// </summary>
    /// <param name="amount">How much the player lacks.</param>
    public void ShowStoreScreen(CurrencyAmount amount, CurrencyType currencyType, Block? onHide)
    {
        Store.CurrentTab = TabType.Currency;
        Store.Mode = currencyType;
        Store.NotEnough = amount;
        Store.OnHide = onHide;
        ShowScreen(Store);
    }

    public void ShowBoosterStoreScreen()
    {
        Store.CurrentTab = TabType.Boosters;
        ShowScreen(Store);
    }

    /// <param name="offerId">Below 1 for the first running offer.</param>
    public void ShowOfferScreen(int offerId)
    {
        Offer.OfferId = offerId;
        ShowScreen(Offer);
    }

    public void ShowNoLivesScreen() => ShowScreen(NoLives);

    public void ShowSelectBoostersScreen() => ShowScreen(SelectBooster);

    /// <param name="parameters">The battle that begins if the player goes on.</param>
    /// <param name="upgradable">The buildings with an affordable upgrade.</param>
    public void ShowAlertBeforeIntoBattleScreen(
        BattleSceneLoadParameters parameters, IReadOnlyList<BuildingWithCounter> upgradable)
    {
        UpgradeAlert.Parameters = parameters;
        UpgradeAlert.Upgradable = upgradable;
        ShowScreen(UpgradeAlert);
        world.UpgradeReminder.UpdateTimerAlertUpgrades();
    }

    /// <summary>How much the player lacks to pay this price.</summary>
    public CurrencyAmount Missing(CurrencyAmount price, CurrencyType currency) =>
        Math.Max(0, price - (currency == CurrencyType.Gold ? world.Shopping.State.Money : world.Shopping.State.Crystals));

    /// <summary>Queues a screen that opens by itself. It waits until no other screen or alert is open.</summary>
    public void Enqueue(Action open) => waiting.Enqueue(open);

    public void Update()
    {
        // Checked here, not when a screen hides, as a screen that leads to another hides first.
        if (Current == null && !alerts.IsShowing && waiting.TryDequeue(out var open))
            open();
    }

    protected override void OnCreated() => alerts = KRGC.Features.Alerts();
}
