/*
 * Starts the whole game on a headless host under a plain scene object, lets it run for one second,
 * and expects every feature and the scene controller to have finished initialising by then.
 */
using Tarrowind.Bulwarth.Core;
using Tarrowind.Bulwarth.Shell;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Objects;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Features;

namespace Tarrowind.Bulwarth.Tests.Shell;

public class GameTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Fact]
    public void The_game_is_ready_within_a_second_of_its_first_frame()
    {
        var host = new HeadlessHost(library);

        var game = host.Show(new Game(new SceneObject()));
        host.Run(1);

        Assert.All(KRGC.Features.AllFeatures, feature => Assert.Equal(InitializeState.Initialized, feature.InitState));
        Assert.True(game.Get<CoreSceneController>()!.IsInitialized);
    }
}
