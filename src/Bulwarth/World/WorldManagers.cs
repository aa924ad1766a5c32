namespace Tarrowind.Bulwarth.World;

/// <summary>All that the player has reached and owns, in the city and in battle.</summary>
/// <param name="totalTime">Seconds lived since the first launch.</param>
public sealed class WorldManagers(
    GameConfiguration config, BattleSaveState battles, ISaveProvider saves, Func<long> totalTime, IRandomizer random)
{
    private readonly ShoppingState purse = new();
    private readonly OffersState offers = new();

    /// <summary>A world that is never saved, with seeded random numbers.</summary>
    public WorldManagers(GameConfiguration config, BattleSaveState battles, int seed = 1)
        : this(config, battles, new SavesInMemory(), static () => 0, new Randomizer(seed))
    {
    }

    public GameConfiguration Config => config;

    public BattleSaveState Battles => battles;

    public ISaveProvider Saves => saves;

    public IRandomizer Random => random;

    /// <summary>The trusted date in seconds. A world that is not kept has none.</summary>
    public Func<long> UnixTime { get; init; } = static () => 0;

    /// <summary>Only the real game has any; runs with --scene, the tools and the gallery have none.</summary>
    public TutorialConfig Lessons { get; init; } = new([]);

    public ShoppingManager Shopping => field ??= new(purse, offers, config, battles, Lives, Artifacts, Analytics, saves);

    public BoosterShop Boosters => field ??= new(config, battles, Shopping, Analytics);

    public OffersManager Offers =>
        field ??= new(offers, Shopping, config, battles, saves, () => Analytics.AttemptsToWin, totalTime, UnixTime);

    public UpgradingManager Upgrades { get; } = new(new UpgradingState(), config, saves);

    public UpgradeShop UpgradeShop => field ??= new UpgradeShop(config, battles, Upgrades, Shopping, Analytics);

    public UpgradeAlertBeforeIntoBattleController UpgradeReminder { get; } = new(totalTime);

    public LivesManager Lives { get; } = new(new LivesState(), config, saves, totalTime);

    public FortuneManager Fortune => field ??=
        new FortuneManager(new FortuneState(), config, saves, Shopping, Lives, Artifacts, battles, Analytics, random);

    public ArtifactManager Artifacts { get; } = new(new ArtifactState(), config, saves);

    public TutorialManager Tutorial => field ??= new(Lessons, battles, Analytics, saves);

    public Announcements Announcements => field ??= new Announcements(config, battles, Artifacts.State);

    public GoldMines Mines => field ??= new GoldMines(config, battles, Upgrades, Shopping, Tutorial, totalTime);

    public AnalyticsManager Analytics => field ??= new AnalyticsManager(battles, purse, Upgrades, saves);

    public AdsManager Ads => field ??= new AdsManager(Shopping.State);

    /// <summary>No wave is won, and the player has not seen the city, where the first hearts are given.</summary>
    public bool IsNew => battles.Level == 0 && Lives.State.Hearts < 0;

    /// <summary>Each manager reads its part of the save. Once, in this order.</summary>
    public void Initialize()
    {
        Shopping.Initialize();
        Upgrades.Initialize();
        Lives.Initialize();
        Fortune.Initialize();
        Artifacts.Initialize();
        Analytics.Initialize();
        Tutorial.Initialize();
        Offers.Initialize();
    }
}
