namespace Tarrowind.GameCore.Tests.Save;

/// <summary>A whole game whose only progress is one word. It starts like a real one, but on a fake clock.</summary>
internal sealed class WordGame : ISaveable
{
    private const string Key = "word";

    private static readonly GCConfig config = new()
    {
        Save = new SaveFeatureConfig { Describe = static save => [save.EntryOf(Key).Text ?? ""] },
    };

    private readonly CloudSaveProvider? account;
    private readonly Feature[] more;

    /// <param name="files">The player's files. Another game with the same ones goes on from its save.</param>
    /// <param name="player">Answers questions.</param>
    /// <param name="cloud">Where the game keeps its backup; null for a new, empty cloud.</param>
    /// <param name="remembers">Whether the game loads and saves its word.</param>
    /// <param name="account">Replaces <paramref name="cloud"/> in tests of accounts.</param>
    /// <param name="signIn">Null for one that succeeds at once.</param>
    /// <param name="uptime">The machine's uptime in seconds, which limits how long the player can have been away.</param>
    /// <param name="more">Further features.</param>
    public WordGame(DataFolder files, TestPlayer? player = null, ISavedGames? cloud = null, bool remembers = true,
        CloudSaveProvider? account = null, ISignIn? signIn = null, float uptime = 0, params Feature[] more)
    {
        this.account = account;
        this.more = more;
        Player = player ?? new TestPlayer();
        Host = new HeadlessHost(new Library("", DeviceScreen.SmallestStep), data: files);
        Host.Pause(uptime);
        Host.Stage.Platform.SavedGames = cloud ?? new TestCloud();
        Host.Stage.Platform.SignIn = signIn ?? new LocalSignIn();
        var canvas = new CoreCanvasController();
        var started = new TaskCompletionSource<bool>();
        var controller = new Controller(canvas, remembers ? Remember : static () => { });
        controller.OnInitializeComplete += () => started.SetResult(true);
        Host.Show(new SceneObject { Children = [canvas], Components = [new GCBehaviour(config, Features), controller] });
        Host.Await(started.Task);
        Saving = KRGC.Features.Save();
    }

    public HeadlessHost Host { get; }

    public TestPlayer Player { get; }

    public string Word { get; set; } = "";

    public SaveFeature Saving { get; }

    SaveData ISaveable.ToSaveData() => new(Key, Word);

    private void Remember()
    {
        var saves = KRGC.Features.Save().SaveManager;
        Word = saves.GetSaveDataByKey(Key)?.Data.Text ?? "";
        saves.AddSaveable(this);
    }

    private FeatureStorage Features(GCConfig config, GCBehaviour root) => new(
    [
        new PlayServiceFeature(config.PlayService, root.Stage), new LocalizationFeature(root.Stage.Library.Terms),
        new AlertsFeature(), new NotificationsFeature(), new BackPressFeature(root),
        new ChronometerFeature(root, root.Stage.Clock, TimeProvider.System), new VornFilesFeature("", DefaultsOf),
        new CoreDefaultsFeature(root.Config.CoreDefaults, root, root.Config.Deployment), .. more,
        new SaveFeature(root, config.Save, root.Stage.Platform,
            account ?? new PlayServicesCloudSaveProvider(root.Stage.Platform), Player),
    ]);

    private static string? DefaultsOf(string file) => file == "core_defaults.json" ? "{\"cloud_save_time\": 600}" : null;

    private sealed class Controller(CoreCanvasController canvas, Action remember) : AppController(canvas)
    {
        protected override Task<Reply<IGameAdapter?>> InitGame()
        {
            remember();
            return Task.FromResult(new Reply<IGameAdapter?>(null));
        }

        protected override void LaunchGame() { }
    }
}
