namespace Tarrowind.Bulwarth.World;

/// <summary>The managers of everything the player owns and has achieved.</summary>
public sealed class WorldManagers
{
    /// <summary>Loads the player's world from the save. By default it's a new one that isn't saved.</summary>
    /// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
    /// <param name="lessons">The tutorial's script. Without one there are no lessons, as in simulated games.</param>
    /// <param name="unixTime">Unix time in seconds.</param>
    public WorldManagers(
        GameConfiguration config, ISaveProvider? saves = null, Func<long>? totalTime = null, IRandomizer? random = null,
        TutorialConfig? lessons = null, Func<long>? unixTime = null)
    {
        saves ??= new SavesInMemory();
        totalTime ??= static () => 0;
        random ??= new Randomizer(seed: 1);
        Config = config;
        Saves = saves;
        Random = random;

        var purse = new ShoppingState();
        var offers = new OffersState();
        Progress = new BattleSaveManager(Battles, config, saves, totalTime);
        Upgrades = new UpgradingManager(new UpgradingState(), config, saves);
        Lives = new LivesManager(new LivesState(), config, saves, totalTime);
        Artifacts = new ArtifactManager(new ArtifactState(), config, saves);
        Analytics = new AnalyticsManager(Battles, purse, Upgrades, saves);
        Ads = new AdsManager(purse);
        Shopping = new ShoppingManager(purse, offers, config, Battles, Lives, Artifacts, Analytics, saves);
        Offers = new OffersManager(
            offers, Shopping, config, Battles, saves, () => Analytics.AttemptsToWin, totalTime, unixTime ?? (static () => 0));
        Fortune = new FortuneManager(
            new FortuneState(), config, saves, Shopping, Lives, Artifacts, Battles, Analytics, random);
        Tutorial = new TutorialManager(lessons ?? new TutorialConfig([]), Battles, Analytics, saves);
        Mines = new GoldMines(config, Battles, Upgrades, Shopping, Tutorial, totalTime);
        Boosters = new BoosterShop(config, Battles, Shopping, Analytics);
        UpgradeShop = new UpgradeShop(config, Battles, Upgrades, Shopping, Analytics);
        UpgradeReminder = new UpgradeAlertBeforeIntoBattleController(totalTime);
        Announcements = new Announcements(config, Battles, Artifacts.State);

        // A world loaded earlier, perhaps only in part, must not be saved any more.
        saves.SetSaveables(null);
        Progress.Initialize();
        Shopping.Initialize();
        Upgrades.Initialize();
        Lives.Initialize();
        Fortune.Initialize();
        Artifacts.Initialize();
        Analytics.Initialize();
        Tutorial.Initialize();
        Offers.Initialize();
    }

    public GameConfiguration Config { get; }

    public ISaveProvider Saves { get; }

    public IRandomizer Random { get; }

    public BattleSaveState Battles { get; } = new();

    public BattleSaveManager Progress { get; }

    public ShoppingManager Shopping { get; }

    public BoosterShop Boosters { get; }

    public OffersManager Offers { get; }

    public UpgradingManager Upgrades { get; }

    public UpgradeShop UpgradeShop { get; }

    public UpgradeAlertBeforeIntoBattleController UpgradeReminder { get; }

    public LivesManager Lives { get; }

    public FortuneManager Fortune { get; }

    public ArtifactManager Artifacts { get; }

    public TutorialManager Tutorial { get; }

    public Announcements Announcements { get; }

    public GoldMines Mines { get; }

    public AnalyticsManager Analytics { get; }

    public AdsManager Ads { get; }

    /// <summary>Whether the player is new: no wave won, and no visit to the city, which gives the first hearts.</summary>
    public bool IsNew => Battles.Level == 0 && Lives.State.Hearts < 0;
}
