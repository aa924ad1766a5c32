/*
 * Checks how Terms turns a Phrase into text: filling in values, choosing plural forms, switching
 * languages, changing case, importing tables and reporting faults. Load writes a table into the
 * test's temporary folder and builds a new Terms on that folder, so tables from earlier calls are
 * read as well. Faults gather in the one Problems object that the test shares with its Terms.
 */
namespace Tarrowind.Engine.Tests.Text;

public sealed class TermsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Problems problems = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The number may stand behind other values, as in WON, and 1.5 takes the plural. Without a
    /// number the bars are ordinary text and stay. A value that looks like a placeholder, such as
    /// the {0} {2} in ORDER, is not filled in again.
    /// </summary>
    [Theory]
    [InlineData("5 waves", "WAVES", 5)]
    [InlineData("1 wave", "WAVES", 1)]
    [InlineData("0 waves", "WAVES", 0L)]
    [InlineData("1.5 waves", "WAVES", 1.5)]
    [InlineData("Eve won 1 wave", "WON", "Eve", 1)]
    [InlineData("{0} wave|{0} waves", "WAVES")]
    [InlineData("|k|M", "AMOUNTS")]
    [InlineData("Eve: {0} {2}", "ORDER", "{0} {2}", "Eve")]
    [InlineData("two\nlines", "LINES")]
    public void Values_are_filled_in_and_a_number_among_them_chooses_the_form(string expected, string key, params object[] values)
    {
        var terms = Load("""
            key	en
            WAVES	{0} wave|{0} waves
            WON	{0} won {1} wave|{0} won {1} waves
            AMOUNTS	|k|M
            ORDER	{1}: {0}
            LINES	two\nlines
            """);

        Assert.Equal(expected, terms.Say(Phrase.Of(key, values)));
        Assert.Empty(problems.Found);
    }

    [Fact]
    public void A_phrase_can_be_a_part_of_another_one()
    {
        var terms = Load("key\ten\nOPENS\topens in {0}\nDAYS\t{0} day|{0} days");

        Assert.Equal("opens in 3 days", terms.Say(Phrase.Of("OPENS", Phrase.Of("DAYS", 3))));
    }

    /// <summary>
    /// The forms are their own indices, so the text that comes back names the form chosen. Russian
    /// goes by the last digits: 21 is like 1, but 11 and 112 take the third form. Polish keeps the
    /// first form for 1 alone, so 21 differs there.
    /// </summary>
    [Theory]
    [InlineData("ru", 1, 0)]
    [InlineData("ru", 3, 1)]
    [InlineData("ru", 11, 2)]
    [InlineData("ru", 21, 0)]
    [InlineData("ru", 112, 2)]
    [InlineData("pl", 21, 2)]
    [InlineData("fr", 0, 0)]
    [InlineData("ja", 5, 0)]
    [InlineData("ar", 100, 5)]
    public void Each_language_has_its_own_plural_forms(string language, int number, int expected)
    {
        var terms = Load($"key\t{language}\nMANY\t0|1|2|3|4|5", "other.tsv");

        Assert.Equal($"{expected}", terms.Say(Phrase.Of("MANY", number), language: language));
    }

    [Fact]
    public void Numbers_have_a_decimal_point_in_every_language() => Assert.Equal(
        "1.5", Load("key\tru\nSPEED\t{0}", "russian.tsv").Say(Phrase.Of("SPEED", 1.5), language: "ru"));

    [Fact]
    public void Another_language_is_spoken_for_one_lookup_or_from_now_on_and_lends_what_it_lacks()
    {
        // Called only for the table it leaves in the folder; the Terms built next reads both
        // languages.
        Load("key\tde\nYES\tJa\nTITLE\tIsland", "german.tsv");
        var terms = Load("key\ten\nYES\tYes\nNO\tNo");

        Assert.Equal("Ja", terms.Say(Phrase.Of("YES"), language: "German"));
        Assert.Equal("Yes", terms.Say(Phrase.Of("YES")));
        Assert.True(terms.Speak("de"));
        Assert.False(terms.Speak("Klingon"));
        // The failed Speak must leave German in place. German has no NO, so English lends it.
        Assert.Equal(("Ja", "No"), (terms.Say(Phrase.Of("YES")), terms.Say(Phrase.Of("NO"))));
        Assert.True(terms.Speak("de-AT"));
    }

    [Theory]
    [InlineData(LetterCase.Upper, "en", "THE INN")]
    [InlineData(LetterCase.Upper, "tr", "THE İNN")]
    [InlineData(LetterCase.Lower, "en", "the inn")]
    [InlineData(LetterCase.FirstUpper, "en", "The inn")]
    [InlineData(LetterCase.Title, "en", "The Inn")]
    public void Letters_follow_the_wanted_case_by_the_rules_of_the_language(LetterCase letters, string language, string expected)
    {
        var terms = Load($"key\t{language}\nINN\tthe inn", "inn.tsv");

        Assert.Equal(expected, terms.Say(Phrase.Of("INN"), letters, language));
    }

    [Fact]
    public void Capitals_leave_the_letters_of_names_and_amounts()
    {
        var terms = Load("key\ten\nGIVE\tGive {0} to {1}\nGOLD\t{0} gold");
        // GOLD is a phrase and its word is capitalised, while the plain strings 1.5k and Anna keep
        // their letters. A string given to Say directly is left alone for the same reason.
        var gift = Phrase.Of("GIVE", Phrase.Of("GOLD", "1.5k"), "Anna");

        Assert.Equal("GIVE 1.5k GOLD TO Anna", terms.Say(gift, LetterCase.Capitals));
        Assert.Equal("Red Foxes", terms.Say("Red Foxes", LetterCase.Capitals));
    }

    [Fact]
    public void An_imported_table_replaces_texts_and_can_bring_the_players_language()
    {
        var terms = Load("key\ten\nYES\tYes\nNO\tNo");
        var version = terms.Version;
        // No table has Russian yet. The wish must be kept, as the import below brings the language
        // and NO is then said in it.
        terms.Speak("ru-RU");

        // The quoted cells hold a comma, doubled quotes and a line break, none of which may end
        // the cell. Remarks is no language and is passed over, and the empty English cell for NO
        // must not wipe out the text already there.
        terms.Import("Key,Remarks,English,ru\r\nYES,\"a button, green\",\"Yes, \"\"please\"\"\r\nnow\",Да\r\nNO,,,Нет\r\n");

        Assert.Equal("Yes, \"please\"\nnow", terms.Say(Phrase.Of("YES"), language: "en").ReplaceLineEndings("\n"));
        Assert.Equal("No", terms.Say(Phrase.Of("NO"), language: "en"));
        Assert.Equal("Нет", terms.Say(Phrase.Of("NO")));
        Assert.NotEqual(version, terms.Version);
    }

    [Fact]
    public void A_missing_text_is_its_key_and_every_fault_is_reported_once()
    {
        File.WriteAllText(Path.Combine(folder, "klingon.tsv"), "no heading");
        var terms = Load("key\ten\nYES\tYes\nYES\tYep\nbroken row");

        Assert.Equal("NOWHERE", terms.Say(Phrase.Of("NOWHERE")));
        // Asked a second time on purpose: the missing key may be reported only once.
        Assert.Equal("NOWHERE", terms.Say(Phrase.Of("NOWHERE")));

        string[] faults = ["YES", "broken row", "klingon.tsv", "NOWHERE"];
        Assert.All(faults, fault => Assert.Single(problems.Found, found => found.Contains(fault)));
    }

    private Terms Load(string table, string file = "english.tsv")
    {
        File.WriteAllText(Path.Combine(folder, file), table);
        return new Terms(folder, problems);
    }
}
