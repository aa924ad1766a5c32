/*
 * Checks the records and the shipped configuration of the clans directly, with no playground or
 * server. Records are filled from JSON, often several times, to show what a later reply
 * overwrites, keeps or drops. The other tests cover visible text, dates, flags, battle numbers and
 * sort orders. The texts and the configuration are loaded once and shared, except where a test
 * needs a library whose list of problems is its own.
 */
using Tarrowind.Clans.Events.ClanBattle;
using Tarrowind.Clans.Model.Badges;
using Tarrowind.Clans.Model.Helpers;
using Tarrowind.Clans.Model.Tops;
using Tarrowind.GameCore.Features.Clans;

namespace Tarrowind.Clans.Tests.Core;

public sealed class RecordTests
{
    /// <summary>
    /// Must stay above the configuration: static fields are initialized in the order they are
    /// written, and the next one already uses these terms.
    /// </summary>
    private static readonly Engine.Text.Terms terms = new Library(Library.Folder, DeviceScreen.SmallestStep).Terms;
    private static readonly ClansConfiguration shipped = new(ClansFeatureConfig.ShippedConfiguration(), "", terms.Has);

    [Fact]
    public void A_reloaded_clan_keeps_its_members_records_and_what_the_reply_leaves_out()
    {
        // By score, b with 9 stands before a with 5, so a is in place 2. The entry with role 0 is
        // counted as a request to join.
        var clan = new Clan(JSONNode.Parse("""
            {"id":"17","title":"Owls","is_deleted":1,"clan_members":[
              {"player_id":"a","role":3,"score":5,"battle_id":4}, {"player_id":"b","role":0,"score":9}]}
            """));
        var first = clan.GetUser("a")!;
        Assert.Equal((2, 1), (clan.GetUserPlace("a"), clan.JoinRequests));

        // A null title counts as left out, so title and members stay, but a missing is_deleted
        // reads as false.
        clan.FromJson(JSONNode.Parse("""{"title":null}"""));
        Assert.Equal(("Owls", 2, false), (clan.Title, clan.Users.Count, clan.IsDeleted));

        // A list of members replaces the old one, so b drops out. The object for a is reused and
        // keeps its score, while its battle falls back to -1.
        clan.FromJson(JSONNode.Parse("""{"clan_members":[{"player_id":"a"}]}"""));
        Assert.Same(first, Assert.Single(clan.Users));
        Assert.Equal((5, -1, 0), (first.Score, first.BattleId, clan.JoinRequests));

        // A user who is already in the list isn't added twice, and the one with clan_id 4 is
        // turned away because this clan is 17.
        clan.AddClanUser(new ClanUser(JSONNode.Parse("""{"player_id":"a","clan_id":"17","role":1}""")));
        clan.AddClanUser(new ClanUser(JSONNode.Parse("""{"player_id":"c","clan_id":"4","role":1}""")));
        Assert.Equal((1, 1), (clan.Users.Count, clan.Amount));
    }

    /// <summary>
    /// Text that can't be read gives icon 0 for a clan but -1 for a player. A readable icon with
    /// another t gives 0 for both.
    /// </summary>
    [Theory]
    [InlineData("""{"t":0,"id":7}""", 7, 7)]
    [InlineData("""{"t":1,"id":7}""", 0, 0)]
    [InlineData("", 0, -1)]
    [InlineData("{broken", 0, -1)]
    public void Icons_are_read_from_any_text(string text, int ofClan, int ofPlayer) =>
        Assert.Equal((new PredefinedIcon(ofClan), new PredefinedIcon(ofPlayer)), (Icon.Build(text), Icon.OfPlayer(text)));

    [Theory]
    [InlineData("Ann", true)]
    [InlineData("\u200B\U0001F3F0\u200B", true)]
    [InlineData("\u0645\u0646\u0649", true)]
    [InlineData(" \u00A0\u2003", false)]
    [InlineData("\u200B\u200D\u00AD\uFEFF", false)]
    [InlineData("\u3164\u3164\u3164", false)]
    [InlineData("\u2800\uFE0F\u0301", false)]
    [InlineData("", false)]
    public void Names_and_messages_need_something_to_see(string text, bool isVisible)
    {
        Assert.Equal(isVisible, ValidateHelper.GetPlayerNameValidationError(text) == null);
        Assert.Equal(isVisible, ValidateHelper.GetClanNameValidationError(text) == null);
        Assert.Equal(isVisible, new ChatMessage(text).HasMessage);
    }

    [Theory]
    [InlineData("en", "09:00:01 01.07")]
    [InlineData("ru", "09:00:01 07.01")]
    public void A_message_is_dated_by_the_players_clock_and_in_the_order_of_their_language(string language, string expected)
    {
        // This is 23:00:01 UTC on 6 January. Ten hours further east it is 09:00:01 on the 7th,
        // written 01.07 in English and 07.01 in Russian.
        const long LateOnTheSixth = 1893970801;
        var sydney = TimeZoneInfo.CreateCustomTimeZone("Sydney", TimeSpan.FromHours(10), null, null);

        Assert.Equal(expected, terms.Say(ValidateHelper.ToMessageDate(LateOnTheSixth, sydney), language: language));
    }

    [Fact]
    public void Flags_are_listed_with_the_special_and_the_important_ones_first()
    {
        var countries = shipped.Countries;

        Assert.Equal(["any", "unk", "ae"], countries.GetCountriesSorted(true).Take(3).Select(static flag => flag.Name));
        // Without the flag for any country, unk leads. The preferred codes follow in the order
        // given, with null skipped, and then the rest.
        Assert.Equal(
            ["unk", "fr", "de", "ae"],
            countries.GetCountriesSorted(false, ["fr", null, "de"]).Take(4).Select(static flag => flag.Name));
        Assert.Equal(("any", "unk"), (countries[0].Name, countries[1].Name));
        Assert.Equal(("de", null, "unk"), (countries["DE"]?.Name, countries["aq"], countries.FlagOrDefault("aq").Name));
    }

    /// <summary>
    /// Antarctica has a name although the configuration has no flag for it. PROMPT_YES has the form
    /// of a text key, and must not be looked up as if it were a country.
    /// </summary>
    [Theory]
    [InlineData("tw", "Taiwan")]
    [InlineData("AQ", "Antarctica")]
    [InlineData("zz", "No country")]
    [InlineData("PROMPT_YES", "No country")]
    [InlineData(null, "No country")]
    public void A_country_without_a_flag_has_its_name_and_an_unknown_one_has_none(string? code, string expected) =>
        Assert.Equal(expected, terms.Say(shipped.Countries.NameOf(code)));

    [Fact]
    public void Standings_are_ordered_by_score_then_by_who_got_there_first_and_never_go_back_in_time()
    {
        var battle = new Battle(1);
        battle.FromJson(JSONNode.Parse("""{"id":1,"clans":[{"id":"a","score":5,"time_upd":20},{"id":"gone"}]}"""));
        // The new entry for a is older, 19 against 20, so a keeps 5 points at 20. First comes e
        // with 6; c and d tie in score and time and go by id; a got there last. The null is
        // skipped, and gone is dropped because this reply leaves it out.
        battle.FromJson(JSONNode.Parse("""
            {"id":1,"clans":[{"id":"a","score":99,"time_upd":19}, {"id":"d","score":5,"time_upd":10}, null,
              {"id":"c","score":5,"time_upd":10}, {"id":"e","score":6,"time_upd":30}]}
            """));

        Assert.Equal(["e", "c", "d", "a"], battle.ClansData.Select(static clan => clan.id));
    }

    [Fact]
    public void Every_picture_and_text_that_the_configuration_names_is_there()
    {
        var library = new Library(Library.Folder, DeviceScreen.SmallestStep);
        var flags = shipped.Countries.GetCountriesSorted(true);
        var badges = shipped.Section("player_badges").Concat(shipped.Section("clan_badges"))
            .SelectMany(static set => new CoreBadgesConfig(set).BadgesConfig).ToList();
        var levels = badges.SelectMany(static badge => badge.LevelData).ToList();
        var options = shipped.FeedFilterConfiguration.FiltersData.SelectMany(static filter => filter.Options);
        // The range starts at -1, so the fallback for an index outside the list is checked along
        // with each real icon.
        var icons = new[] { shipped.ProfileIcons, shipped.ClanIcons, shipped.PerksConfig.perkIcons }
            .SelectMany(
                static icons => Enumerable.Range(-1, icons.Count + 1).Select(i => icons.GetIconByIndexOrDefault(i).BigIcon));

        // The result of Find is not looked at; the final check that the library has found no
        // problems covers the pictures too.
        foreach (var picture in icons.Concat(flags.Select(static flag => flag.Picture))
            .Concat(shipped.EmojiSpritesConfig.Sprites.Values))
            library.Art.Find(picture);
        var host = new HeadlessHost(library);
        Assert.All(levels, level => Assert.NotNull(host.Await(level.LargeIcon!.LoadAsync(host.Stage))));
        var keys = flags.Select(static flag => flag.Name).Concat(badges.Select(static badge => badge.Description))
            .Concat(levels.Select(static level => level.ValueUnitKey).OfType<string>())
            .Concat(options.SelectMany(static option => option.AdditionalOptionStrings.Append(option.OptionString)));

        // Say returns the key itself when there is no text for it, so equality means a missing
        // text.
        Assert.DoesNotContain(keys, key => library.Terms.Say(Engine.Text.Phrase.Of(key, 1)) == key);
        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void A_stale_record_stays_stale_when_the_clock_steps_back()
    {
        var clan = new Clan();
        clan.Apply(1000);

        // The ages are tried in this order on one record: still valid at exactly ValidTime, stale
        // one second later, and still stale when the clock is back at 1000.
        Assert.Equal(
            [true, false, false], new[] { Clan.ValidTime, Clan.ValidTime + 1, 0 }.Select(age => clan.IsValid(1000 + age)));
    }

    /// <summary>
    /// A decimal comma is not accepted under any culture, so "1,5" gives the default 7, just as a
    /// missing value does.
    /// </summary>
    [Theory]
    [InlineData("""{"boost":"1.5"}""", 1.5f)]
    [InlineData("""{"boost":"1,5"}""", 7)]
    [InlineData("{}", 7)]
    public void A_games_own_numbers_for_a_battle_are_read_alike_in_every_country(string info, float expected) =>
        Assert.Equal(expected,
            new BattleEvent.Defaults(JSONNode.Of(("additional_info", JSONNode.Parse(info)))).GetAdditionalFloat("boost", 7));

    [Fact]
    public void Countries_sort_by_their_total_with_the_best_first()
    {
        CountryTopEntry[] countries = [new("fr", 5), new("de", 9), new("se", 7)];

        // Order uses the entries' own comparison, which therefore has to run from high to low: 9,
        // 7, 5.
        Assert.Equal(["de", "se", "fr"], countries.Order().Select(static country => country.name));
    }
}
