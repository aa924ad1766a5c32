/*
 * Starts the whole framework on a headless stage and lets one chosen step fail a few times before
 * it works. Start puts a GCBehaviour and an AppController on the stage. Their cache, features and
 * controller ask Fails at each attempt, which reads the shared fields failing and failuresLeft, so
 * a test sets these before calling Start. Steps that succeed leave their names in steps.
 */
using Tarrowind.Vavodazev;

namespace Tarrowind.GameCore.Tests.Frame;

public class StartUpTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly List<string> steps = [];
    private string? failing;
    private int failuresLeft;

    /// <summary>
    /// The "broken" cases throw an exception where their plain counterparts report a failure. The
    /// player must see the same kind of alert either way.
    /// </summary>
    [Theory]
    [InlineData("cache")]
    [InlineData("feature")]
    [InlineData("broken feature")]
    [InlineData("game")]
    [InlineData("broken game")]
    [InlineData("launch")]
    public void Whatever_fails_is_told_once_and_tried_again_until_the_game_starts(string step)
    {
        failing = step;
        failuresLeft = 3;
        Start();

        for (var tries = 3; tries > 0; tries--)
        {
            host.Run(1);
            Assert.DoesNotContain("launched", steps);
            // Exactly one alert may be open, so a repeated failure must not pile up a second one.
            var alert = Assert.Single(host.Stage.Root.All<AlertFrame>());
            // A heading, and a sentence that says what can be done.
            Assert.Equal(2, alert.Children.OfType<Label>().Count(static label => !label.Text.IsEmpty));
            // The only button on the stage starts the next try.
            host.Tap(host.Stage.Root.All<Button>().Single());
        }

        host.Run(1);
        Assert.Empty(host.Stage.Root.All<AlertFrame>());
        // "game" appears once even when the launch failed three times, so a retry after that must
        // not initialize the game again.
        Assert.Equal(["game", "launched"], steps);
    }

    [Fact]
    public void The_framework_knows_the_shape_of_the_screen_and_nothing_once_it_is_disposed()
    {
        Start();
        // The settings are read before Dispose, which sets them to null.
        var orientation = KRGC.AppSettings!.TargetOrientation;
        var size = host.Stage.Root.All<Canvas>().First().Size;
        Assert.Equal((size.X > size.Y, size.X < size.Y), (orientation.IsLandscape(), orientation.IsPortrait()));

        KRGC.Dispose();

        Assert.Equal((null, null), (KRGC.AppSettings, KRGC.AppEvents));
        Assert.Empty(KRGC.Features.AllFeatures);
    }

    private void Start()
    {
        var canvas = new CoreCanvasController();
        host.Show(new SceneObject
        {
            Children = [canvas],
            Components = [new GCBehaviour(new GCConfig(), Features, new Cache(this)), new Controller(this, canvas)],
        });
    }

    private FeatureStorage Features(GCConfig config, GCBehaviour root) => new(
    [
        new TestFeature(FeatureDependencyType.Vorn)
        {
            // Runs at every start of the feature: Fail reports a failure, Succeed lets it pass,
            // and in the broken case Fails itself throws.
            OnStart = feature => (Fails("feature", "broken feature") ? (Action)feature.Fail : feature.Succeed)(),
        },
        new AlertsFeature(), new NotificationsFeature(), new BackPressFeature(root),
        new ChronometerFeature(root, root.Stage.Clock, TimeProvider.System),
        new LocalizationFeature(root.Stage.Library.Terms), new VornFilesFeature(""),
        new CoreDefaultsFeature(root.Config.CoreDefaults, root, root.Config.Deployment),
        new SaveFeature(
            root, config.Save, root.Stage.Platform, new PlayServicesCloudSaveProvider(root.Stage.Platform),
            new Save.TestPlayer()),
    ]);

    /// <summary>Whether this step must report a failure now.</summary>
    /// <param name="broken">Name of the case in which the step throws instead.</param>
    private bool Fails(string step, string? broken = null)
    {
        // And binds tighter than or: nothing fails once the count is used up, or if the step is
        // chosen under neither name. With failuresLeft at 0 from the outset, as in the second
        // test, all steps succeed.
        if (failuresLeft == 0 || failing != step && failing != broken)
            return false;
        failuresLeft--;
        return failing == step ? true : throw new FormatException($"This is a {broken}.");
    }

    private sealed class Cache(StartUpTests test) : ResourceCache
    {
        protected override async Task Load()
        {
            // Makes Load return an unfinished task, so that the failure arrives later and not
            // during the call.
            await Task.Yield();
            if (test.Fails("cache"))
                throw new IOException("The pictures are gone.");
        }
    }

    private sealed class Controller(StartUpTests test, CoreCanvasController canvas) : AppController(canvas)
    {
        protected override async Task<Reply<IGameAdapter?>> InitGame()
        {
            await Task.Yield();
            if (test.Fails("game", "broken game"))
                return new Failure(7, "The player is unknown.");
            test.steps.Add("game");
            // A success that carries no game adapter.
            return new(null);
        }

        protected override void LaunchGame() =>
            test.steps.Add(test.Fails("launch") ? throw new IOException("No scene.") : "launched");
    }
}
