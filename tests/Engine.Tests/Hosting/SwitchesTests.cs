/*
 * Checks how the command line is read, how it settles the language, and what a player is told when
 * it is wrong. Each test splits a line at its spaces, as a shell would roughly do, and hands the
 * parts to Switches. Later steps, choosing a language and finding a scene, build on what was read
 * and can fail with the same kind of exception.
 */
using System.Globalization;

namespace Tarrowind.Engine.Tests.Hosting;

public class SwitchesTests
{
    [Fact]
    public void All_switches_are_read()
    {
        const string Line = "--scene battle --wave 7 --frames 600 --tap 120:333,180 --tap 130:10,20 --screenshot out.png "
            + "--headless --size 800x450 --notch 40,0,0,7 --data saves";
        // The names after the line are additional switches that the caller allows. One that is
        // allowed but not given, like seed, reads as null.
        var read = new Switches(Line.Split(' '), "wave", "seed");

        Assert.Equal(("battle", 600, "out.png", true, (800, 450), "saves"),
            (read.Scene, read.Frames, read.Screenshot, read.IsHeadless, read.Size, read.DataFolder));
        Assert.Equal((7, null), (read["wave"], read["seed"]));
        Assert.Equal(new Insets(40, 0, 0, 7), read.Notch);
        Assert.Equal([new ScriptedTap(120, 333, 180), new ScriptedTap(130, 10, 20)], read.Taps);
    }

    /// <summary>
    /// A headless run ignores the machine's language, so its results are the same everywhere,
    /// unless a language is asked for. French has no texts here and falls back to English.
    /// </summary>
    [Theory]
    [InlineData("", "ru-RU", "ru")]
    [InlineData("", "fr-FR", "en")]
    [InlineData("--headless", "ru-RU", "en")]
    [InlineData("--headless --language Russian", "en-GB", "ru")]
    public void The_texts_are_in_the_language_asked_for_or_in_a_players_own(string line, string machine, string expected)
    {
        var texts = new Terms("", new Problems());
        texts.Import("Key,ru\nYES,Да");
        CultureInfo.CurrentUICulture = new CultureInfo(machine);

        // Without this option an empty line would split into one empty argument instead of none.
        new Switches(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ChooseLanguage(texts);

        Assert.Equal(expected, texts.Language.Name);
    }

    [Theory]
    [InlineData("--wav 7", "--wav is unknown. --help explains")]
    [InlineData("7", "7 is unknown")]
    [InlineData("--scene", "--scene needs a value")]
    [InlineData("--data ", "--data needs a value")]
    [InlineData("--frames many", "--frames needs a number, not many")]
    [InlineData("--size 800", "--size needs something like 1334x750")]
    [InlineData("--tap 120", "--tap needs something like 120:333,180")]
    [InlineData("--scene moon", "There is no scene moon. There are sun, star")]
    [InlineData("--language xx", "There is no language xx. There are en")]
    public void Wrong_switches_are_explained_in_a_sentence(string line, string message)
    {
        var scenes = new SceneList<SceneObject> { { "sun", () => new SceneObject() }, { "star", () => new SceneObject() } };

        // The three steps share one lambda because the mistakes surface at different ones: --wav
        // in the constructor, xx in ChooseLanguage and moon in Find.
        var error = Assert.Throws<StartException>(() =>
        {
            // Empty parts are kept here, so "--data " passes an empty value, which has to count as
            // missing.
            var switches = new Switches(line.Split(' '));
            switches.ChooseLanguage(new Terms("", new Problems()));
            scenes.Find(switches.Scene);
        });

        Assert.StartsWith(message, error.Message);
    }
}
