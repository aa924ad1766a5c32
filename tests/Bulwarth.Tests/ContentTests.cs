/*
 * Checks that drawings, texts and lessons agree with each other and with the code that asks for
 * them by name. Most tests make the library look things up, by reading, showing or entering
 * scenes, and then expect its list of problems to be empty, because a missing name is noted there
 * and does not stop the game. Gaps that the library would not note are found by reading the files
 * directly: shapes missing within a drawing, and differences between a translation and the English
 * texts.
 */
using System.Text.RegularExpressions;
using Tarrowind.Bulwarth.SceneManagment;

namespace Tarrowind.Bulwarth.Tests;

public class ContentTests
{
    private static readonly string textFolder = Path.Combine(Library.Folder, "texts");

    /// <summary>
    /// Not static on purpose of the list it carries: xUnit creates the class anew for each test, so
    /// Problems starts empty. With a shared library, the faults provoked by one test would fail the
    /// others.
    /// </summary>
    private readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    public static TheoryData<string> Translations =>
        [.. Directory.GetFiles(textFolder, "*.tsv").Select(file => Path.GetFileName(file)).Where(file => file != "english.tsv")];

    [Fact]
    public void Every_drawing_and_every_figure_can_be_drawn()
    {
        library.Art.ReadAll();

        Assert.Empty(library.Problems.Found);
    }

    /// <summary>A shape that isn't there is left out without an error.</summary>
    [Fact]
    public void Drawings_use_only_shapes_that_they_contain()
    {
        // The pattern captures the name in href="#name" and url(#name). For fill="url(#sky)" it
        // yields sky, and the same file must then contain id="sky".
        var missing =
            from file in Directory.GetFiles(Library.Folder, "*.svg", SearchOption.AllDirectories)
            let drawing = File.ReadAllText(file)
            from Match use in Regex.Matches(drawing, """(?:href="#|url\(#)([^")]+)""")
            where !drawing.Contains($"id=\"{use.Groups[1].Value}\"")
            select $"{Path.GetRelativePath(Library.Folder, file)}: {use.Groups[1].Value}";

        Assert.Empty(missing);
    }

    [Fact]
    public void Every_castle_and_its_town_have_a_look_of_their_own()
    {
        var config = TestConfiguration.Load();
        var all = config.collections;
        foreach (var castle in all.castles)
        {
            var look = new CastleLook(castle.Id);
            // Takes the buildings unlocked by this castle or an earlier one. For castle 2 these
            // are the buildings with castleToUnlock 2 or less.
            var roofs = all.buildings.Where(building => building.castleToUnlock <= castle.Id)
                .Select(building => look.RoofOf((BuildingType)building.Id));
            // Reflection picks up the public fields that hold a SpriteId, so a new field is
            // covered without a change here. Properties are not seen, and null values are dropped
            // by OfType.
            var pictures = typeof(CastleLook).GetFields().Select(field => field.GetValue(look)).OfType<SpriteId>();
            foreach (var picture in pictures.Concat(roofs))
                library.Art.Find(picture);

            var world = new WorldManagers(config) { Battles = { Castle = castle.Id } };
            // The town is shown as well, so that problems met while it is built count too.
            new HeadlessHost(library).Show(new Game(new CityView(world, () => { })));
        }

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void The_lessons_name_only_anchors_actions_and_texts_that_exist()
    {
        EnterBattleAndCity(TutorialConfig.LoadBuiltIn());

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void Every_unknown_name_in_the_lessons_is_reported()
    {
        // Step 0 has an unknown text and an unknown anchor, and without "city" it belongs to the
        // battle. In step 1 only Swim is wrong. Step 2 names an anchor of the wrong scene.
        EnterBattleAndCity(TutorialConfig.Parse("""
            { "tutorials": [{ "id": "a", "name": "moat", "steps": [
              { "order": 0, "key": "TUTOR_MOAT", "anchor": "MoatPanel" },
              { "order": 1, "key": "TUTOR_RED", "city": true, "anchor": "CityPanel", "actions": ["StartBattle", "Swim"] },
              { "order": 2, "key": "TUTOR_RED", "city": true, "anchor": "BattlePanel" } ] }] }
            """));

        // Both scenes are entered with the same library, yet each fault must be listed just once.
        Assert.Equal(
        [
            "config/tutorial.json: moat, step 0: there is no text TUTOR_MOAT",
            "config/tutorial.json: moat, step 0: there is no anchor MoatPanel in the battle",
            "config/tutorial.json: moat, step 1: there is no action Swim on CityPanel",
            "config/tutorial.json: moat, step 2: there is no anchor BattlePanel in the city",
        ], library.Problems.Found);
    }

    [Theory]
    [MemberData(nameof(Translations))]
    public void A_translation_lacks_no_text_no_value_and_no_form(string file)
    {
        var english = ReadTexts("english.tsv");
        var translated = ReadTexts(file);
        var terms = new Terms(textFolder, library.Problems);
        // Counts the language's plural forms. The phrase has six alternatives that are their own
        // index, so each number yields the index of the form chosen for it, and the distinct ones
        // are counted. A language with one form for 1 and another for the rest gives 2. The
        // numbers run from 0 to 102. The language comes from the header row, whose first column is
        // "key".
        var forms = Enumerable.Range(0, 103)
            .Select(number => terms.Say(Phrase.Words("0|1|2|3|4|5", number), language: translated["key"])).Distinct().Count();

        var faults = english.Keys.Except(translated.Keys).Select(key => $"{key} is missing")
            .Concat(translated.Keys.Except(english.Keys).Select(key => $"{key} is no English text")).ToList();
        foreach (var key in english.Keys.Intersect(translated.Keys))
        {
            var original = english[key].Split('|');
            var parts = translated[key].Split('|');
            // Two parts in English are singular and plural. More are a list, such as the letters for thousands and millions.
            int[] expected = original.Length switch { 1 => [1, forms], 2 => [forms], var length => [length] };
            // With three plural forms, one English part allows 1 or 3 parts, two demand 3, and a
            // list of five demands 5.
            if (!expected.Contains(parts.Length))
                faults.Add($"{key} has {parts.Length} forms");
            // The singular form may leave out its number.
            if (parts.Skip(parts.Length > 1 ? 1 : 0).Any(part => !Places(part).SetEquals(Places(english[key]))))
                faults.Add($"{key} has other values");
        }

        Assert.Empty(faults);
        Assert.Empty(library.Problems.Found);

        // Comparing sets lets a translation reorder or repeat its values. Only places with a
        // single digit, such as {0}, are recognised.
        static HashSet<string> Places(string text) => [.. Regex.Matches(text, @"\{\d\}").Select(place => place.Value)];
    }

    /// <summary>
    /// The header row stays in as an entry. A row without a tab or with a repeated key throws,
    /// which fails the test that reads the file.
    /// </summary>
    private static Dictionary<string, string> ReadTexts(string file) =>
        File.ReadLines(Path.Combine(textFolder, file)).Select(row => row.Split('\t')).ToDictionary(row => row[0], row => row[1]);

    private void EnterBattleAndCity(TutorialConfig lessons)
    {
        var world = new WorldManagers(TestConfiguration.Load(), lessons: lessons);
        // A lesson step is checked against the scene it belongs to, so both the battle and the
        // town have to be entered.
        foreach (var beginsInBattle in (bool[])[true, false])
            new HeadlessHost(library).Show(new Game(Scenes.Loader(new WorldSceneLoadParameters(world, beginsInBattle))));
    }
}
