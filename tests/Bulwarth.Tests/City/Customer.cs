using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.SceneManagment;

namespace Tarrowind.Bulwarth.Tests.City;

/// <summary>A player in the real city, with a clock that the test sets and a save that survives restarts.</summary>
internal sealed class Customer
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly GameConfiguration config;
    private readonly SavesInMemory saves = new();
    private readonly DataFolder folder = DataFolder.Temporary();

    /// <param name="config">By default the game's own, but without offers, as they would open by themselves.</param>
    public Customer(int wave, int gold = 0, int crystals = 0, GameConfiguration? config = null)
    {
        this.config = config ?? TestConfiguration.Load(static (_, _, offers) => offers["offers"] = JSONNode.Array());
        Load();
        World.Battles.Level = World.Battles.CastleWave = wave - 1;
        World.Shopping.AddMoney(gold);
        World.Shopping.AddCrystals(crystals);
        World.Shopping.Save();
        Arrive();
    }

    public HeadlessHost Host { get; private set; } = null!;

    public WorldManagers World { get; private set; } = null!;

    /// <summary>The game's current time, in seconds.</summary>
    public long Now { get; set; } = 1000;

    public SandboxStore PlatformStore => (SandboxStore)Host.Stage.Platform.Store;

    public CityScreenSystem Screens => One<CityScreenSystem>();

    /// <summary>The type of the open screen; null if there is none.</summary>
    public ScreenType? Sees => Screens.Current?.Type;

    public bool IsInBattle => All<BattleScene>().Any();

    public (double Gold, double Crystals) Purse => (World.Shopping.State.Money, World.Shopping.State.Crystals);

    public IEnumerable<T> All<T>() where T : class => Host.Stage.Root.All<T>();

    public T One<T>() where T : class => All<T>().Single();

    public void Open(Action<CityScreenSystem> show)
    {
        show(Screens);
        Host.Run(0.5f);
    }

    public void Tap(SceneObject target, float thenSeconds = 0.5f)
    {
        Host.Tap(target);
        Host.Run(thenSeconds);
    }

    public void DoubleClick(SceneObject target, float thenSeconds = 0.5f)
    {
        var middle = target.ToScreen(((Widget)target).Size / 2) / Host.Stage.Screen.Step;
        Host.Tap(middle.X, middle.Y);
        Host.Run(0.08f);
        Host.Tap(middle.X, middle.Y);
        Host.Run(thenSeconds);
    }

    public void CloseStore() => Tap(Screens.Store.CloseButton!);

    public void Escape()
    {
        Host.PressKey(Key.Escape);
        Host.Run(0.5f);
    }

    /// <summary>Restarts the game as after a crash: whatever was not saved is lost.</summary>
    public void KillAndRestart()
    {
        // Loads the save before closing the old game, as closing saves once more.
        Load();
        Host.Close();
        Arrive();
    }

    private void Load() => World = new WorldManagers(config, saves, () => Now);

    private void Arrive()
    {
        Host = new HeadlessHost(library, data: folder);
        Host.Show(new Game(Scenes.Loader(new WorldSceneLoadParameters(World, false))));
        // Long enough for an offer to open by itself and get its price from the store.
        Host.Run(1.5f);
        PlatformStore.Ask = static _ => Task.FromResult<PurchaseFault?>(null);
    }
}
