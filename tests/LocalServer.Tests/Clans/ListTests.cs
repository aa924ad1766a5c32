/*
 * Tests the rankings of clans, the search, the recommendations and the sample world of a new
 * server. Clans get their ids in the order of founding, starting at 1, so a text such as "3 1 2"
 * shows both which clans were returned and in which order. A clan belongs to "de" unless its form
 * names another country. Tests that pass ServerSettings(null) start with the sample world, whose
 * ids and scores aren't known beforehand, so they check only bounds and relations.
 */
using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests.Clans;

public sealed class ListTests
{
    /// <summary>
    /// Clan 1 gains 2 on the first day, from 8 to 10, and clan 2 gains 5 on the next, from 5 to 10.
    /// Scores brought along at the founding are no gains, so clan 3 with its 20 appears only under
    /// all_time. Place 0 means that the asking clan isn't ranked. Between the two weekly rows both
    /// gains vanish together, though they were made on different days, so a week ends at a fixed
    /// moment and isn't a sliding span.
    /// </summary>
    [Theory]
    [InlineData("all_time", 0, null, "3 1 2", 2)]
    [InlineData("all_time", 0, "DE", "1 2", 1)]
    [InlineData("daily", 0, null, "2", 0)]
    [InlineData("daily", 1, null, "", 0)]
    [InlineData("weekly", 3, null, "2 1", 2)]
    [InlineData("weekly", 4, null, "", 0)]
    public async Task A_top_ranks_the_gains_of_its_period(string type, int daysLater, string? country, string ids, int place)
    {
        await using var server = await ServerUnderTest.Start();
        var first = await TestClan.Found(server, score: 8);
        var second = await TestClan.Found(server, score: 5);
        await TestClan.Found(server, ClanForm(country: "fr"), score: 20);
        await first.Report(first.Admin, 10);
        server.Advance(days: 1);
        await second.Report(second.Admin, 10);

        server.Advance(days: daysLater);
        var form = new Form { ["type"] = type, ["page"] = 1, ["country"] = country };
        var top = (await first.Send(first.Admin, "top/get-top", form)).Value;

        Assert.Equal((ids, place), (top["top"].Column("clan_id"), (int)top["place"]!));
    }

    [Fact]
    public async Task A_clan_knows_its_place_in_the_world_at_home_and_at_midnight()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server, score: 1);
        var gone = await TestClan.Found(server, score: 99);
        await TestClan.Found(server, score: 5);
        await TestClan.Found(server, ClanForm(country: "fr"), score: 20);
        await gone.Send(gone.Admin, "clan/delete");
        // The ranking at midnight becomes old_place. With scores of 20, 5 and 1, clan 1 is third
        // then.
        server.Advance(days: 1);

        // 6 beats the 5 of clan 3, which lifts clan 1 to place 2 in the world and place 1 in its
        // country.
        await clan.Report(clan.Admin, 6);
        var top = (await clan.Send(clan.Admin, "clan/top", new() { ["user_clan_id"] = clan.Id, ["page"] = 1 })).Value;

        Assert.Equal(("4 1 3", "2 1 3"), (top["clans"].Column("id"), top["user_clan"].Row("place", "local_place", "old_place")));
        // The total of "de" is 6 + 5 = 11. The 99 of the deleted clan count neither here nor in
        // the places.
        Assert.Equal(("fr de", "20 11"), (top["country_top"].Column("country"), top["country_top"].Column("total")));
    }

    [Fact]
    public async Task Search_and_recommendations_keep_to_what_was_asked_for()
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { Capacity = 2 });
        var open = await TestClan.Found(server, ClanForm("Große ÖWLS"));
        await TestClan.Found(server, ClanForm("Shy öwls", isPublic: false));
        await TestClan.Found(server, ClanForm("Proud öwls", country: "fr", requirement: 10));
        // The second member fills this clan, since the capacity is 2.
        await (await TestClan.Found(server, ClanForm("Full öwls"))).Add();
        var tag = (await open.View())["clan"].Row("tag");

        // Case is ignored for letters outside ASCII too.
        Assert.Equal("1 2 3 4", await Search("Öwl"));
        Assert.Equal("1 3 4", await Search("öwl", new() { ["public"] = 1 }));
        // Giving a score leaves out the clan that requires 10 and also the full one. Without a
        // score both are found.
        Assert.Equal("1 2", await Search("öwl", new() { ["score"] = 9 }));
        Assert.Equal("3", await Search("öwl", new() { ["country"] = "FR" }));
        Assert.Equal("1", await Search($"#{tag.ToLowerInvariant()}"));
        // The percent sign is taken literally and not as a wildcard, so it matches no title.
        Assert.Equal("", await Search("%"));
        Assert.Equal("", await Search("öwl", new() { ["page"] = 2 }));
        // Clans of the given country come first, then those of others. The private clan and the
        // full one aren't recommended.
        Assert.Equal("3 1", await Ids("clan/search-recommend", new() { ["country"] = "fr", ["score"] = 10 }));
        Assert.Equal("1", await Ids("clan/search-recommend", new() { ["country"] = "fr", ["score"] = 9 }));

        // Values in more replace those of the basic form, so each call names only what it changes.
        Task<string> Search(string text, Form? more = null) =>
            Ids("clan/search", Merge(new() { ["search"] = text, ["country"] = "", ["public"] = 0, ["page"] = 1 }, more));

        async Task<string> Ids(string path, Form form) =>
            (await server.Clans(open.Admin, path, form)).Value["clans"].Column("id");
    }

    [Fact]
    public async Task A_new_server_has_a_sample_world_whose_players_accept_and_give()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        // An entry dated later than its author was last online would contradict itself.
        Assert.Empty(server.Host.Query<string>(
            "SELECT player_id FROM items JOIN members USING (player_id) WHERE date > last_online"));

        var player = await server.NewPlayer();
        var found = await server.Clans(
            player, "clan/search", new() { ["search"] = "", ["public"] = 0, ["score"] = 0, ["page"] = 1 });
        // Picks a private clan, because there the player starts as an applicant (role 0) whom a
        // sample player has to accept.
        var clan = new TestClan(server, found.Value["clans"].Items().First(each => !(bool)each["is_public"]!).Row("id"), player);

        await clan.Join(player);
        Assert.Equal("0", (await clan.Standing(player))["clan_user"].Row("role"));
        // The applicant is accepted during these 30 seconds. Before that he may neither read the
        // chat nor ask for resources.
        server.Advance(seconds: 30);
        var chat = await clan.Chat(player);
        await clan.Ask(player, 100);
        server.Advance(days: 2);

        // The sample members have filled the whole request within the two days.
        Assert.Equal(100, (await clan.Gifts(player)).Sum(gift => (double)gift["value"]!));
        var admin = await server.Post("/game/player/getByIds", new Form { ["player_ids[0]"] = chat["sticked"].Row("player_id") });
        Assert.NotEmpty(admin.Value["players"].Column("nick"));
        Assert.NotEmpty((await server.Clans(player, "chat/read-all", new() { ["page"] = 1 })).Value["messages"].Items());
        // Counts distinct names, so many players who share a few names would fail this too.
        Assert.InRange(server.Host.Query<int>("SELECT count(DISTINCT nick) FROM players")[0], 280, 340);
    }

    /// <summary>
    /// The gains of the sample players must follow the clock: after one day, after a month, and
    /// after a step of 400 days back.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    [InlineData(-400)]
    public async Task The_sample_world_fills_the_tops_on_any_later_day_and_after_the_clock_was_put_back(int days)
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server);
        server.Advance(days);

        // The clan founded here has gained nothing, so whatever the tops list comes from the
        // sample world.
        foreach (var type in new[] { "daily", "weekly" })
        {
            var form = new Form { ["type"] = type, ["page"] = 1 };
            Assert.NotEmpty((await clan.Send(clan.Admin, "top/get-top", form)).Value["top"].Items());
        }

        // A day is a whole number of 86,400 seconds since the Unix epoch, so updated_day can be
        // compared with the divided clock.
        Assert.NotEmpty(server.Host.Query<string>(
            "SELECT id FROM players WHERE updated_day = @today AND daily_score > 0 AND weekly_score > 0",
            new { today = server.Now / 86_400 }));
        // A member's score is stored in both tables, and the two must agree.
        Assert.Empty(server.Host.Query<string>(
            "SELECT id FROM players JOIN members ON id = player_id WHERE players.score != members.score"));
    }

    [Fact]
    public async Task Sample_clans_score_in_a_battle_that_begins_in_the_middle_of_a_day()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        // The first battle is due three days and two hours after the beginning. The clan is
        // founded two hours before that and asks an hour after it.
        server.Advance(days: 3);
        var clan = await TestClan.Found(server);
        server.Advance(hours: 3);

        var battle = (await clan.Send(clan.Admin, "clan-user/battle-info", new() { ["battle_id"] = 1 })).Value["battle"]!;

        Assert.Contains(battle["clans"].Items(), rival => (double)rival["score"]! > 0);
    }
}
