/*
 * Checks the settings feature directly and through its page: restoring a save, switches that act
 * on sound and vibration, a change of language, and access to the developer page. The features are
 * reached through the static KRGC, which TestInterface initializes, and pages are opened through
 * its Screens and operated with taps.
 */
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Tests.Ui;

public class SettingsTests
{
    private readonly TestInterface game = new();
    /// <summary>
    /// Must stay below the game field: initializers run in this order, and the feature exists only
    /// once TestInterface has been built.
    /// </summary>
    private readonly SettingsFeature settings = KRGC.Features.Settings();

    /// <summary>
    /// An empty object turns all three off, while a JSON null turns them all on, even vibration,
    /// which the save data generated before reports as off.
    /// </summary>
    [Theory]
    [InlineData("{}", false, false, false)]
    [InlineData("""{"ssfx":false}""", false, false, false)]
    [InlineData("""{"ssfx":true,"smsc":false,"svibr":true}""", true, false, true)]
    [InlineData("null", true, true, true)]
    public void Switches_come_back_from_the_save_and_those_that_it_does_not_know_are_off(
        string saved, bool sfx, bool music, bool vibration)
    {
        KRGC.Features.Vibration().Enable = true;
        Assert.Equal("""{"ssfx":true,"smsc":true,"svibr":false}""", settings.GenerateSaveData().ToString());

        settings.PrepareFromSave(JSONNode.Parse(saved)!);

        Assert.Equal((sfx, music, vibration), (settings.SfxEnabled, settings.MusicEnabled, settings.VibrationEnabled));
        // Restoring sets the settings' own value but leaves the feature's Enable alone, even in
        // rows that restore vibration as off.
        Assert.True(KRGC.Features.Vibration().Enable);
    }

    [Fact]
    public void Switches_on_the_screen_act_at_once()
    {
        var vibrator = new Vibrator();
        game.Host.Stage.Platform.Vibrator = vibrator;
        game.Screens.OpenFragment(CoreFragmentKind.Settings);
        game.Host.Run(0.3f);
        var music = Toggle(0);
        var sounds = Toggle(1);
        var vibration = Toggle(2);
        Assert.Equal((true, true, false), (music.IsOn, sounds.IsOn, vibration.IsOn));

        // Vibration is off at this point, so these calls must leave no trace; the four entries
        // expected in Felt come from the second round.
        Vibrate();
        game.Host.Tap(music);
        game.Host.Tap(vibration);
        game.Host.Tap(sounds);
        Vibrate();
        // Counted once effects are off, so the tap that turns the music back on must add no click
        // sound.
        var heard = game.Host.Speaker.Played.Count;
        game.Host.Tap(music);

        Assert.Equal((true, false), (game.Host.Stage.Sound.MusicOn, game.Host.Stage.Sound.EffectsOn));
        Assert.Equal(heard, game.Host.Speaker.Played.Count);
        Assert.Equal(["0 35", "0 30", "0 40 60 40 60 40", "stop"], vibrator.Felt);

        static void Vibrate()
        {
            var feature = KRGC.Features.Vibration();
            feature.HighVibrate();
            feature.MediumVibrate();
            feature.FewVibrates();
            feature.Cancel();
        }
    }

    [Fact]
    public void All_its_words_change_with_the_language_at_once()
    {
        // Importing terms changes the library, so this test has one of its own instead of the one
        // shared with other tests.
        var own = new TestInterface(new HeadlessHost(new Library(Library.Folder, DeviceScreen.SmallestStep)));
        var terms = own.Host.Stage.Library.Terms;
        terms.Import("Keys,de\n" + string.Join('\n', new[]
        {
            "KRGC_UI_SETTINGS_TITLE,Einstellungen", "KRGC_UI_SETTINGS_MUSIC,Musik",
            "KRGC_UI_SETTINGS_SFX,Geräusche", "SWITCH_ON,AN",
        }));
        var english = Open();

        terms.Speak("de");
        var switched = Look();
        own.GoBack();
        var german = Open();

        // Guards the next check: if both languages looked alike, equal pictures would prove
        // nothing about the switch.
        Assert.False(english.SequenceEqual(german));
        Assert.True(switched.SequenceEqual(german));

        byte[] Open()
        {
            own.Screens.OpenFragment(CoreFragmentKind.Settings);
            return Look();
        }

        byte[] Look()
        {
            // Movement has to be over before the picture is taken, as the pictures are compared
            // byte by byte.
            own.Host.Run(0.5f);
            using var picture = own.Host.Picture();
            return picture.Bytes;
        }
    }

    [Fact]
    public void Three_quick_taps_at_the_version_open_the_page_for_developers()
    {
        game.Screens.OpenFragment(CoreFragmentKind.Settings);
        game.Host.Run(0.3f);
        var version = game.Canvas.All<SettingsDevModeController>().Single();

        // Four taps, each 1.1 s after the last, are too slow to count as a row, although there are
        // more than three.
        for (var i = 0; i < 4; i++)
        {
            game.Host.Tap(version);
            game.Host.Run(1.1f);
        }

        Assert.Empty(game.Canvas.All<DevModeFragment>());
        // The last slow tap is too old to count, so these two begin a new row and the tap after
        // them completes it.
        for (var i = 0; i < 2; i++)
            game.Host.Tap(version);
        game.Host.Tap(version);
        Assert.Single(game.Canvas.All<DevModeFragment>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_developers_find_the_tools_that_change_the_game(bool isForDeveloper)
    {
        game.Host.Stage.Application.IsForDeveloper = isForDeveloper;
        // The panel is supplied in both cases, so only IsForDeveloper decides whether it appears.
        KRGC.Features.Settings().DevModePanel = static () => new Cheats();

        game.Screens.OpenFragment(CoreFragmentKind.DevMode);

        Assert.Equal(isForDeveloper, game.Canvas.All<Cheats>().Any());
    }

    private sealed class Cheats : DevModeController;

    /// <summary>
    /// The index follows the order on the page: music, sounds, vibration.
    /// </summary>
    private Switch Toggle(int index) => game.Canvas.All<Switch>().ElementAt(index);
}
