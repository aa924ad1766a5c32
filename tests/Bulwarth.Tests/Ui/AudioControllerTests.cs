/*
 * Checks that battle music plays after the first run, stops when the shared BattleState reports a
 * win or a defeat, returns when the music setting is switched off and on again, and stops once
 * more after the scene object is destroyed.
 */
using Tarrowind.Bulwarth.Audio;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.Ui;

public class AudioControllerTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_music_of_a_battle_ends_with_it_until_the_player_asks_for_music_again(bool isWon)
    {
        var host = new HeadlessHost(library);
        var state = new BattleState();
        var battle = new SceneObject { Components = [new BattleAudioController(Sounds.Music.Battle, state)] };
        host.Show(new Game(battle));
        host.Run(1);
        Assert.Equal(Sounds.Music.Battle, host.Stage.Sound.Music);

        (isWon ? state.battleWon : state.battleDefeated).Value = true;
        Assert.Null(host.Stage.Sound.Music);

        KRGC.Features.Settings().SetUserSetting(UserSettingType.Music, false);
        Assert.Null(host.Stage.Sound.Music);
        // The outcome flag is still true here, yet the change of the setting from off to on starts
        // the music again.
        KRGC.Features.Settings().SetUserSetting(UserSettingType.Music, true);
        Assert.Equal(Sounds.Music.Battle, host.Stage.Sound.Music);

        battle.Destroy();
        host.NextFrame();
        Assert.Null(host.Stage.Sound.Music);
    }
}
