/*
 * Checks what a SoundPlayer lets be heard, using a TestSpeaker that only records. The constructor
 * writes recipes as JSON into a temporary folder and builds the bank and the player on it;
 * InitializeAsync then loads the bank before the test runs. A test gives the player orders, lets
 * time go by with Pass and asks the speaker which sounds are audible. Nothing plays in real time:
 * the player and the speaker advance only when they are told to, and by the same step.
 */
namespace Tarrowind.Engine.Tests.Sound;

public sealed class SoundPlayerTests : IAsyncLifetime
{
    private static readonly SoundId shot = new("shot"), fanfare = new("fanfare"), rain = new("rain");
    private static readonly SoundId march = new("march"), waltz = new("waltz"), suite = new("suite");

    private readonly string folder = Directory.CreateDirectory(DataFolder.Temporary().Path).FullName;
    private readonly TestSpeaker speaker = new();
    private readonly SoundBank sounds;
    private readonly SoundPlayer player;

    public SoundPlayerTests()
    {
        Write(shot, """{ "bar": 0.2, "instruments": { "a": { } }, "tracks": { "a": "C4" } }""");
        Write(fanfare, """{ "bar": 1, "isJingle": true, "instruments": { "a": { } }, "tracks": { "a": "C4 E4 G4" } }""");
        foreach (var live in new[] { rain, march, waltz })
            Write(live, """{ "bar": 1, "loops": true, "instruments": { "a": { } }, "tracks": { "a": "C4 E4" } }""");
        // The three sections play the same notes and differ only in their place, so comparing the
        // two channels tells which one was heard.
        Write(suite, """
            {
              "bar": 2, "loops": true, "order": ["left", "right", "middle"],
              "instruments": { "l": { "place": -1 }, "r": { "place": 1 }, "m": { } },
              "parts": { "left": { "l": "C4 | C4" }, "right": { "r": "C4 | C4" }, "middle": { "m": "C4 | C4" } }
            }
            """);
        sounds = new SoundBank(folder, new Problems());
        player = new SoundPlayer(sounds, speaker);
    }

    public async ValueTask InitializeAsync() => await sounds.Load();

    public ValueTask DisposeAsync() => ValueTask.CompletedTask;

    [Fact]
    public void Switches_decide_what_is_heard()
    {
        player.EffectsOn = player.MusicOn = false;
        player.Play(shot);
        player.Music = march;
        Pass(1);
        Assert.Empty(speaker.Sounding);

        // The piece was chosen while music was off, so the player must have kept it. The shot from
        // that time is lost.
        player.MusicOn = true;
        Pass(2);
        Assert.Equal([march], speaker.Sounding);

        player.EffectsOn = true;
        player.MusicOn = false;
        player.Play(shot);
        Pass(0.05f);
        Assert.Contains(shot, speaker.Sounding);
        Pass(2);
        Assert.Empty(speaker.Sounding);
    }

    [Fact]
    public void A_volley_does_not_pile_up()
    {
        for (var frame = 0; frame < 30; frame++)
        {
            player.Play(shot);
            player.Play(shot);
            Pass(1 / 60f);
            Assert.InRange(speaker.Sounding.Count(), 1, 4);
        }
    }

    [Theory]
    [InlineData(
        """{ "bar": 2, "gap": 0.2, "most": 2, "instruments": { "a": { "decay": 3 } }, "tracks": { "a": "C4" } }""",
        "112222")]
    [InlineData(
        """{ "bar": 0.05, "gap": 0.25, "instruments": { "a": { "decay": 0.01, "release": 0.01 } }, "tracks": { "a": "C4" } }""",
        "100100")]
    public void A_recipe_says_how_often_it_may_begin_and_how_many_of_it_are_heard(string recipe, string heard)
    {
        var growl = new SoundId("growl");
        Write(growl, recipe);
        var others = new SoundPlayer(new SoundBank(folder, new Problems()), speaker);
        var count = "";
        for (var tenth = 0; tenth < heard.Length; tenth++)
        {
            // Asked ten times a second and counted before time moves on. With gap 0.2 and most 2,
            // sounds begin at 0 and 0.2, the call at 0.1 comes too early, and from 0.4 on two are
            // still heard: 112222. With gap 0.25 the short sound is gone after a tenth and the
            // next begins at 0.3: 100100.
            others.Play(growl);
            count += speaker.Sounding.Count();
            others.Update(0.1f);
            speaker.Pass(0.1f);
        }

        Assert.Equal(heard, count);
    }

    [Fact]
    public void What_comes_last_is_heard_in_the_greatest_noise()
    {
        var noises = Enumerable.Range(0, ISpeaker.Voices).Select(number => new SoundId($"noise-{number}")).ToArray();
        foreach (var noise in noises)
            Write(noise, """{ "bar": 2, "instruments": { "a": { } }, "tracks": { "a": "C4" } }""");
        var others = new SoundPlayer(new SoundBank(folder, new Problems()), speaker);

        // The noises number as many as the speaker has voices and no time passes, so the fanfare
        // is heard only if one of them gives up its voice.
        Array.ForEach(noises, others.Play);
        others.Play(fanfare);

        Assert.Contains(fanfare, speaker.Sounding);
    }

    [Fact]
    public void Music_gives_way_to_another_piece_and_steps_back_for_a_jingle()
    {
        player.Music = march;
        Pass(2);
        player.Music = waltz;
        Pass(0.5f);
        Assert.Equal([march, waltz], speaker.Sounding);
        Pass(2);
        Assert.Equal([waltz], speaker.Sounding);

        var before = speaker.VolumeOf(waltz);
        player.Play(fanfare);
        Pass(0.5f);
        Assert.True(speaker.VolumeOf(waltz) < before / 2);
        Pass(5);
        Assert.Equal(before, speaker.VolumeOf(waltz), 0.01f);
    }

    /// <summary>
    /// Four more seconds move the answer on by one section: 2 gives right, 6 middle, 10 left again
    /// because the order wraps. After only 0.5 seconds the first section is played once more.
    /// </summary>
    [Theory]
    [InlineData(0.5f, "left")]
    [InlineData(2, "right")]
    [InlineData(6, "middle")]
    [InlineData(10, "left")]
    [InlineData(14, "right")]
    public void Music_returns_with_its_next_section(float secondsBefore, string section)
    {
        player.Music = suite;
        Pass(secondsBefore);
        player.Music = waltz;
        Pass(2);
        player.Music = suite;
        Pass(1);
        Assert.Equal(section, SectionOfSuite());
    }

    [Fact]
    public void Music_that_is_switched_on_again_plays_from_the_start()
    {
        player.Music = suite;
        Pass(6);
        player.Music = waltz;
        Pass(2);
        player.MusicOn = false;
        Pass(2);
        player.Music = suite;
        // The six seconds above would bring back the middle section; switching off in between must
        // forget that place.
        player.MusicOn = true;
        Pass(1);
        Assert.Equal("left", SectionOfSuite());

        Pass(3);
        player.MusicOn = false;
        Pass(2);
        player.MusicOn = true;
        Pass(1);
        Assert.Equal("left", SectionOfSuite());
    }

    [Fact]
    public void An_endless_sound_lasts_until_its_last_user_has_gone()
    {
        var first = player.Loop(rain);
        var second = player.Loop(rain);
        Pass(10);
        Assert.Equal([rain], speaker.Sounding);

        first.Dispose();
        // Disposing the same handle twice must count as one user leaving, or the rain would stop
        // while the second still needs it.
        first.Dispose();
        Pass(1);
        Assert.Equal([rain], speaker.Sounding);

        second.Dispose();
        Pass(1);
        Assert.Empty(speaker.Sounding);
    }

    /// <summary>The suite's section that was heard: each is named after its stereo position.</summary>
    private string SectionOfSuite()
    {
        // Even samples are the left channel, odd ones the right. Peaks of 0.5 and 0.1 give left,
        // 0.5 and 0.4 give middle. Max throws on an empty list, so the suite must have played
        // before.
        var heard = speaker.Heard(suite);
        var left = heard.Where((_, i) => i % 2 == 0).Max();
        var right = heard.Where((_, i) => i % 2 == 1).Max();
        return left > 2 * right ? "left" : right > 2 * left ? "right" : "middle";
    }

    private void Write(SoundId sound, string recipe) => File.WriteAllText(Path.Combine(folder, sound.Name + ".json"), recipe);

    private void Pass(float seconds)
    {
        // Pass(2) makes 120 frames, and a fraction of a frame counts as a whole one. The player
        // goes first, so its changes are in place before the speaker uses up the time.
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            player.Update(1 / 60f);
            speaker.Pass(1 / 60f);
        }
    }
}
