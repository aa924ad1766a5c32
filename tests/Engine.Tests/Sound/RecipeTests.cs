/*
 * Checks the sounds that are made from JSON recipes, by listening to the samples. Listen plays a
 * sound through a SoundPlayer into a TestSpeaker and returns what was heard, as left and right
 * samples in turn. The tests then measure loudness, jumps or pitch in that list. Shipped recipes
 * are read from the program's own folder, those written by a test from a temporary one, and faults
 * are collected in a Problems object instead of being thrown.
 */
namespace Tarrowind.Engine.Tests.Sound;

public sealed class RecipeTests : IDisposable
{
    private const int Rate = 44100, MostSeconds = 150;

    private static readonly string shipped = Path.Combine(AppContext.BaseDirectory, "sounds");
    private static readonly Problems shippedProblems = new();
    /// <summary>
    /// Static initialisers run from top to bottom, so this one must stay below the folder and the
    /// problems it uses. They are static because xUnit needs the names before it creates the class.
    /// </summary>
    private static readonly SoundBank shippedSounds = new(shipped, shippedProblems);

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Problems problems = new();

    public static TheoryData<string> ShippedNames => [.. shippedSounds.All.Select(sound => sound.Name)];

    /// <summary>
    /// xUnit calls this after each test, as each has its own instance and folder.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [MemberData(nameof(ShippedNames))]
    public void Every_shipped_sound_is_clean(string name)
    {
        var samples = Listen(shippedSounds, name);

        // The problems are shared by all the shipped sounds, so one broken recipe can fail the
        // test for other names too.
        Assert.Empty(shippedProblems.Found);
        Assert.InRange(samples.Max(Math.Abs), 0.05f, 0.9f);
        // An average away from 0 would mean that the wave is shifted to one side.
        Assert.InRange(samples.Average(), -0.002f, 0.002f);
        // If the first or last sample were louder, the player would hear a click.
        Assert.InRange(samples[0], -0.005f, 0.005f);
        // A sound that fills the whole time was cut off by the test, and its last sample may have
        // any height. The 2 stands for the two channels.
        if (samples.Count < MostSeconds * Rate * 2)
            Assert.InRange(samples[^1], -0.005f, 0.005f);
    }

    [Fact]
    public void Loops_have_no_seam()
    {
        // The last note rings on past the end of the loop, into its start.
        Write("drone", """
            { "bar": 0.5, "loops": true, "instruments": { "a": { "decay": 3 } }, "tracks": { "a": "A4 . . A3" } }
            """);

        var samples = Listen(new SoundBank(folder, problems), "drone");

        // A seam would be a jump. The two notes alone, at half volume and up to 440 Hz, change by less than 0.06 per sample.
        var steepest = samples.Skip(2).Zip(samples, (next, sample) => Math.Abs(next - sample)).Max();
        // Skipping two samples compares neighbours of the same channel. The lower limit keeps a
        // silent loop from passing.
        Assert.InRange(steepest, 0.01f, 0.06f);
    }

    [Fact]
    public void Notes_sound_at_their_time_and_pitch()
    {
        // A bar of 2 seconds with 4 beats gives 0.5 seconds per note. Measuring from 4.07 listens
        // to the loop's third round and leaves the release of 0.05 seconds time to fade, so that
        // the rest counts as silent.
        Write("scale", """
            {
              "bar": 2, "beats": 4, "loops": true,
              "instruments": { "a": { "wave": "string", "decay": 2, "release": 0.05 } },
              "tracks": { "chords": "Am", "a": "A3 . 3 I" }
            }
            """);

        var samples = Listen(new SoundBank(folder, problems), "scale");

        // In the track, 3 is the third note of the chord from C4 upwards, and I is its root. Both are A4, at 440 Hz.
        Assert.Equal([220, 0, 440, 440], Enumerable.Range(0, 4).Select(beat => Frequency(samples, 4.07f + beat * 0.5f)));
    }

    [Fact]
    public void Broken_recipes_are_named_all_at_once_and_are_silent()
    {
        (string Recipe, string Fault)[] broken =
        [
            ("""{ "bar": 1, "tracks": { "a": "C4" } """, "line 1"),
            ("""{ "bar": 1, "trakcs": { } }""", "trakcs"),
            ("""{ "bar": 1, "tracks": { "lute": "C4" } }""", "no instrument \"lute\""),
            ("""{ "bar": 1, "instruments": { "a": { "wave": "sinus" } }, "tracks": { "a": "C4" } }""", "sinus"),
            ("""{ "bar": 1, "instruments": { "a": { "bend": "1 > up in 3" } }, "tracks": { "a": "C4" } }""", "up"),
            ("""{ "bar": 1, "instruments": { "a": { } }, "tracks": { "a": "C4 H4" } }""", "H4"),
            ("""{ "bar": 1, "beats": 4, "instruments": { "a": { } }, "tracks": { "a": "C4 | C4 D4 E4" } }""", "bar 2"),
            ("""{ "bar": 1, "instruments": { "a": { } }, "tracks": { "a": ". ." } }""", "no notes"),
        ];
        for (var i = 0; i < broken.Length; i++)
            Write("broken" + i, broken[i].Recipe);
        var sounds = new SoundBank(folder, problems);

        for (var i = 0; i < broken.Length; i++)
            Assert.Empty(Listen(sounds, "broken" + i));
        Assert.Empty(Listen(sounds, "missing"));

        // Eight broken recipes and one that doesn't exist give nine problems. Each is reported
        // once, although the bank goes on after a fault and the sounds are played as well.
        Assert.Equal(broken.Length + 1, problems.Found.Count);
        for (var i = 0; i < broken.Length; i++)
            Assert.Contains(broken[i].Fault, problems.Found.Single(fault => fault.StartsWith($"sounds/broken{i}.json: ")));
        Assert.Contains(problems.Found, fault => fault.StartsWith("sounds/missing.json: "));
    }

    private static List<float> Listen(SoundBank sounds, string name)
    {
        var speaker = new TestSpeaker();
        var player = new SoundPlayer(sounds, speaker);
        var sound = new SoundId(name);
        // An endless sound has to be started as a loop; the others play once and may end long
        // before the time is up.
        if (sounds.IsEndless(sound))
            player.Loop(sound);
        else
            player.Play(sound);
        for (var seconds = 0f; seconds < MostSeconds; seconds += 0.05f)
        {
            // The player gets its turn before the speaker moves on by the same time, so the sound
            // is supplied before it is heard.
            player.Update(0.05f);
            speaker.Pass(0.05f);
        }

        return speaker.Heard(sound);
    }

    /// <summary>The wave's frequency, rounded to 10 Hz, or 0 in silence.</summary>
    private static int Frequency(List<float> samples, float seconds)
    {
        // A window of 0.2 seconds. Two are read, so that the first can be compared with a copy
        // shifted by up to one window.
        const int Length = Rate / 5;

        var left = Enumerable.Range((int)(seconds * Rate), Length * 2).Select(i => samples[i * 2]).ToArray();
        if (left.Max() < 0.001f)
            return 0;
        // Tries shifts from 44 to 484 samples, about 1000 down to 91 Hz, and takes the one at
        // which the wave matches itself best.
        var period = Enumerable.Range(Rate / 1000, Rate / 100)
            .MaxBy(shift => left.Take(Length).Zip(left.Skip(shift), (sample, later) => sample * later).Sum());
        // A whole number of samples rarely fits the pitch exactly: a shift of 100 gives 441 Hz,
        // which rounds to 440.
        return (int)Math.Round(Rate / (double)period / 10) * 10;
    }

    private void Write(string sound, string recipe) => File.WriteAllText(Path.Combine(folder, sound + ".json"), recipe);
}
