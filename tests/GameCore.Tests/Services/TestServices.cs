/*
 * Starts the framework's features on a headless host and records the analytics events they send.
 * Begin puts the canvas and the features' behaviour on the stage and returns the task of their
 * start, while Start also runs frames until that task ends and then connects a proxy game.
 * Replacement files and Config belong before either call, since Begin hands them over. Afterwards
 * a test taps and looks through the canvas, and reads what happened from Heard or from the report
 * files.
 */
using System.Reflection;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Tests.Frame;

namespace Tarrowind.GameCore.Tests.Services;

/// <summary>The whole framework without a game, and with an analytics service that records its events.</summary>
public sealed class TestServices
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly Dictionary<string, string> files = [];

    public TestServices(Tarrowind.Tests.TestServer? server = null, DataFolder? data = null)
    {
        Host = server?.NewHost(library, data) ?? new HeadlessHost(library, data: data);
        // The with expression makes a copy, so the server's own Config keeps its analytics.
        Config = (server?.Config ?? new GCConfig()) with { Analytics = new() { Analytics = _ => [Heard] } };
    }

    public HeadlessHost Host { get; }

    public PlatformServices Platform => Host.Stage.Platform;

    public GCConfig Config { get; set; }

    public CoreCanvasController Canvas { get; } = new();

    public Listener Heard { get; } = new();

    /// <summary>Replaces a configuration file.</summary>
    public TestServices With(string file, string text)
    {
        files[file] = text;
        return this;
    }

    /// <returns>Completed when all features have started.</returns>
    public Task Begin()
    {
        // The lookup gives null for a file that nobody replaced with With.
        var remote = new VornFilesFeature(Path.Combine(Library.Folder, "config"), files.GetValueOrDefault);
        Host.Show(new SceneObject
        {
            Children = [Canvas],
            Components = [new GCBehaviour(Config, (config, root) => FeatureStorageBuilder.Build(config, root, remote))],
        });
        return KRGC.Initialize(new FeaturesInitOptions
        {
            AlertsRoot = Canvas.AlertsRoot, ScreensRoot = Canvas.ScreensRoot, DropItemSystemsRoot = Canvas.DropItemSystemsRoot,
        });
    }

    public TestServices Start(bool connects = true)
    {
        var started = Begin();
        // 60 * 60 is 3600 frames, a minute at 60 frames a second; the loop ends sooner once the
        // task completes.
        for (var frame = 0; frame < 60 * 60 && !started.IsCompleted; frame++)
            Host.NextFrame();
        Assert.True(started.IsCompleted, "The features have not started within a minute.");
        KRGC.Features.Notifications().Inject(Canvas.NotificationController);
        Host.Run(0.1f);
        if (connects)
            Connect();
        return this;
    }

    public void Connect()
    {
        // Events from the start are dropped here, so a test sees those from the connection
        // onwards.
        Heard.Events.Clear();
        // The proxy implements IGameAdapter at run time and passes its calls to Nobody, so no
        // adapter has to be written.
        KRGC.Features.CoreDefaults().ConnectWithGame(DispatchProxy.Create<IGameAdapter, Nobody>(), KRGC.Features.Analytics());
    }

    public bool Shows(Phrase words) => Canvas.Shows(words);

    public void Tap(Phrase words) => Host.Answer(words);

    /// <summary>The lines of a report file, without their times.</summary>
    public string[] Lines(string report) => [.. File.ReadLines(Path.Combine(Platform.Folder.Path, "reports", report + ".jsonl"))
        .Select(JSONNode.Parse).Select(static line => string.Join(' ', line.Skip(1).Select(Written)))];

    /// <summary>
    /// A nested object has no single text, so it is written as JSON.
    /// </summary>
    private static string? Written(JSONNode value) => value.IsObject ? value.ToString() : value.Text;

    public class Listener : AnalyticsService
    {
        /// <summary>Each event's name, then its values.</summary>
        public List<string> Events { get; } = [];

        /// <summary>
        /// Cuts at the first space, so "buy gold 5" gives "buy".
        /// </summary>
        public IEnumerable<string> Names => Events.Select(static heard => heard.Split(' ')[0]);

        public override string ConfigKey => "";

        /// <summary>
        /// Values gold and 5 give "buy gold 5"; without parameters TrimEnd removes the space after
        /// the name.
        /// </summary>
        public override void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
            Events.Add($"{name} {string.Join(' ', parameters.Values)}".TrimEnd());

        public override void SendEvent(string name) => Events.Add(name);
    }
}
