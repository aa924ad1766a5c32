using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.GameCore.Tests.Ui;

/// <summary>The framework with its interface, started and ready for the player, without a game behind it.</summary>
public sealed class TestInterface
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    /// <param name="host">For a test that changes texts or pictures; null for a host that shares them with other tests.</param>
    /// <param name="date">The machine's date; null for the real one.</param>
    /// <param name="server">Where the backend is; without one the game is offline.</param>
    public TestInterface(HeadlessHost? host = null, TimeProvider? date = null, Uri? server = null)
    {
        Host = host ?? new HeadlessHost(library);
        var settings = new GCConfig { Deployment = { Server = server } };
        Host.Show(new SceneObject
        {
            Children = [Canvas],
            Components =
            [
                new GCBehaviour(settings, (config, root) => FeatureStorageBuilder.BuildBasics(config, root,
                    new ChronometerFeature(root, root.Stage.Clock, date ?? TimeProvider.System),
                    new VornFeature(config.Vorn, config.Deployment, root.Stage))),
            ],
        });
        Host.Await(KRGC.Initialize(new FeaturesInitOptions
        {
            AlertsRoot = Canvas.AlertsRoot, ScreensRoot = Canvas.ScreensRoot, DropItemSystemsRoot = Canvas.DropItemSystemsRoot,
        }));
        KRGC.Features.BackPress().Enable();
        Host.Run(0.5f);
    }

    public HeadlessHost Host { get; }

    public CoreCanvasController Canvas { get; } = new();

    public ICoreScreensSystem Screens => KRGC.Features.Screens()!.CoreScreensSystem!;

    /// <summary>Presses the back key and waits until everything has moved to its place.</summary>
    public void GoBack()
    {
        Host.PressKey(Key.Escape);
        Host.Run(0.3f);
    }
}
