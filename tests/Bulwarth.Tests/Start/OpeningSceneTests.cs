/*
 * Tests the opening picture inside a headless game that is given this very scene. xUnit runs the
 * constructor anew for each test, so host, scene and button are fresh, while the static library
 * and its list of problems are shared by the class.
 */
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.Engine.Figures;

namespace Tarrowind.Bulwarth.Tests.Start;

public class OpeningSceneTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly OpeningScene scene = new(() => { });
    private readonly BattleButton toBattle;

    public OpeningSceneTests()
    {
        host.Show(new Game(scene));
        toBattle = scene.All<BattleButton>().Single();
    }

    [Fact]
    public void Everything_that_it_shows_and_plays_exists()
    {
        // Gives each castle a second on the stage, so that whatever it lacks is recorded in the
        // library's problems.
        foreach (var castle in TestConfiguration.Load().collections.castles)
        {
            scene.Show(castle.Id);
            host.Run(1);
        }

        host.Run(4);
        host.Tap(toBattle);
        host.Run(6);
        host.Picture().Dispose();

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void The_castle_cheers_when_the_player_wants_to_fight()
    {
        host.MoveTo(333, 48);
        // The pointer must lie over the battle button, and a frame must pass before its state can
        // follow.
        host.NextFrame();
        Assert.Equal(ControlState.Hovered, toBattle.State);

        host.Tap(toBattle);

        Assert.Contains(scene.All<Figure>(), figure => figure.Track?.Name == "cheer");
    }

    [Fact]
    public void The_back_key_asks_whether_to_leave_once_the_game_has_started()
    {
        // Pressed before any time has run, when the game has not started yet; the same key half a
        // second later has to ask.
        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Empty(host.Stage.Root.All<AlertFrame>());

        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Single(host.Stage.Root.All<AlertFrame>());
    }
}
