/*
 * Runs the whole game in a headless host and checks what a start must show at once and what it
 * must carry over from the session before. Nothing moves until a test lets time pass with `Run`,
 * so an assertion straight after `Show` speaks of the very start. Tests that restart give each new
 * host the same `DataFolder` and close the old host first. `KRGC.Features` is reached statically,
 * without naming a host.
 */
using Tarrowind.Bulwarth.Core;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.Tests.Start;

public class GameTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Fact]
    public void The_game_is_ready_within_a_second_of_its_first_frame()
    {
        var host = new HeadlessHost(library);

        var game = host.Show(new Game());
        host.Run(1);

        Assert.All(KRGC.Features.AllFeatures, feature => Assert.Equal(InitializeState.Initialized, feature.InitState));
        Assert.True(game.Get<CoreSceneController>()!.IsInitialized);
    }

    [Fact]
    public void The_opening_picture_is_that_of_the_players_castle_long_before_the_save_is_read()
    {
        var player = DataFolder.Temporary();
        var host = new HeadlessHost(library, data: player);
        host.Play(new Game());
        Assert.Equal(1, CastleIn(host));
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(2);
        host.Managers().Battles.Castle = 3;
        host.Managers().Saves.Save(SavePriority.Important);
        host.Close();

        host = new HeadlessHost(library, data: player);
        host.Show(new Game());
        // No time is run after `Show`, so the castle has to be known without waiting for the save.
        Assert.Equal(3, CastleIn(host));

        // Removes the castle from the preferences, as on another machine, which has only the save.
        host.Stage.Platform.Preferences.Remove(LoadingSceneController.CastleKey);
        host.Close();
        host = new HeadlessHost(library, data: player);
        host.Play(new Game());
        Assert.Equal(3, CastleIn(host));

        static int CastleIn(HeadlessHost host) => host.Stage.Root.All<OpeningScene>().Single().Castle;
    }

    [Fact]
    public void A_battle_in_which_the_game_is_closed_counts_as_an_attempt()
    {
        var player = DataFolder.Temporary();
        var host = Begin();
        Assert.Single(host.Stage.Root.All<BattleScene>());
        host.Close();

        // The count starts at 1 and grows with each attempt that is not won, so the battle cut off
        // by `Close` makes it 2.
        Assert.Equal(2, Begin().Managers().Analytics.AttemptsToWin);

        HeadlessHost Begin()
        {
            var host = new HeadlessHost(library, data: player);
            host.Play(new Game());
            host.GoToBattle();
            host.Run(2);
            return host;
        }
    }

    [Fact]
    public void Music_that_was_turned_off_stays_silent_from_the_first_frame_of_the_next_start_even_with_an_older_save()
    {
        var player = DataFolder.Temporary();
        var host = new HeadlessHost(library, data: player);
        host.Play(new Game());
        host.Close();
        // Keeps the bytes of the save while music is still on, to put them back after the switch
        // was turned off.
        var older = player.Read("main.state")!;
        host = new HeadlessHost(library, data: player);
        host.Play(new Game());
        var music = OpenSettings();
        Assert.True(music.IsOn);
        host.Tap(music);
        host.Close();

        // Restores the older save, as if the game had crashed before it saved the change.
        player.Write("main.state", older);
        host = new HeadlessHost(library, data: player);
        host.Show(new Game());
        Assert.False(host.Stage.Sound.MusicOn);
        // Lets the game go on past its start, since loading the older save must not turn the music
        // on again.
        host.Run(1);
        Assert.False(host.Stage.Sound.MusicOn);
        Assert.False(OpenSettings().IsOn);
        host.Close();

        // Reads `host` when it is called, so it serves the second and the third start alike. The
        // music switch is taken to be the first `Switch` in the tree.
        Switch OpenSettings()
        {
            KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
            host.Run(0.5f);
            return host.Stage.Root.All<Switch>().First();
        }
    }
}
