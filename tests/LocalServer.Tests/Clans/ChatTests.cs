/*
 * Tests a clan's own chat and the global chat through their commands: paging, unread counts,
 * sticking, filters, the ration of messages, countries and announcements. Each test starts its own
 * server, founds a clan through TestClan, sends commands and compares fields of the replies, which
 * Row and Column join with spaces into one text. Entries are told apart by their numeric type and
 * come newest first. Time is moved by server.Advance, so rules about waiting are tested without
 * waiting.
 */
namespace Tarrowind.LocalServer.Tests.Clans;

public sealed class ChatTests
{
    [Fact]
    public async Task The_chat_is_paged_newest_first_and_its_first_page_marks_it_read()
    {
        // Holds a leading space, markup, SQL and JSON quoting, a backslash, an emoji and a line
        // feed. The text must come back exactly like this, both on the page and as the stuck
        // message.
        const string Hostile = " <size=99>'); DROP TABLE items; -- \"\\\" 🦉\n";
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        await clan.Say(clan.Admin, Hostile);
        var ann = await clan.Add();
        await clan.Say(ann, "Mine are never unread");
        // A page holds 20 entries. These 19 and Ann's message fill the first, which leaves her
        // joining (304) and the hostile message (311) for the second.
        for (var i = 0; i < 19; i++)
            await clan.Say(clan.Admin, $"{i}");

        var older = (await clan.Chat(ann, page: 2))["timeline"];
        Assert.Equal(("304 311", Hostile), (older.Column("type"), older![1]!["info"].Row("message")));
        // Reading page 2 marks nothing as read. Ann's own message isn't counted, so 19 are unread,
        // and last_entry still names her joining.
        Assert.Equal($"19 {older[0]!["id"]}", (await clan.MainInfo(ann)).Row("unread", "last_entry"));

        await clan.Send(clan.Admin, "clan/stick-timeline", new() { ["timeline_id"] = older[1].Row("id") });
        var newest = await clan.Chat(ann);
        // Sticking adds no entry, so the last message of the loop is still the newest.
        Assert.Equal("18", newest["timeline"]![0]!["info"].Row("message"));
        Assert.Equal(Hostile, newest["sticked"]!["info"].Row("message"));
        Assert.Equal("0", (await clan.MainInfo(ann)).Row("unread"));

        await clan.Send(clan.Admin, "clan/unstick-timeline");
        Assert.Equal("[] ", (await clan.Chat(ann, page: 3)).Row("timeline", "sticked"));
        Assert.Equal(ClanErrors.TextRefused, (await clan.Say(ann, new string('a', 301))).Code);
    }

    [Fact]
    public async Task Who_reads_any_page_of_their_clans_chat_is_online()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        var ann = await clan.Add();
        // Puts founding and joining an hour into the past, so a last_online_date equal to
        // server.Now can only come from a later request.
        server.Advance(hours: 1);

        await clan.Chat(ann, page: 2);

        var members = (await clan.View())["clan"]!["clan_members"].Items();
        Assert.Equal([ann.Id], members.Where(member => (long)member["last_online_date"]! == server.Now)
            .Select(static member => member.Row("player_id")));
    }

    /// <summary>
    /// State 0 hides type 305, state 1 keeps only the reader's own request, and state 2 keeps both.
    /// Ann's joining (304) has another type and stays in each row.
    /// </summary>
    [Theory]
    [InlineData(0, "304")]
    [InlineData(1, "305 304")]
    [InlineData(2, "305 305 304")]
    public async Task A_filter_hides_a_type_or_keeps_only_the_readers_own(int state, string types)
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        var ann = await clan.Add();
        await clan.Ask(ann, 10);
        await clan.Ask(clan.Admin, 10);

        var page = await clan.Chat(ann, filters: new() { ["filter[0][type]"] = 305, ["filter[0][state]"] = state });

        Assert.Equal(types, page["timeline"].Column("type"));
    }

    [Fact]
    public async Task The_global_chat_rations_messages_splits_by_country_and_marks_a_deleted_clan()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        var loner = await server.NewPlayer();

        await Write(loner, "chat/send", "FR");
        await Write(clan.Admin, "chat/send", "de");
        // Messages as a player and as a clan share one ration. The refused one leaves no entry, so
        // the world chat below has three.
        Assert.Equal(ClanErrors.TooSoon, (await Write(clan.Admin, "chat/send-clan", "de")).Code);
        server.Advance(seconds: 30);
        await Write(clan.Admin, "chat/send-clan", "de");
        await clan.Send(clan.Admin, "clan/delete");

        var world = (await server.Clans(loner, "chat/read-all", new() { ["page"] = 1 })).Value["messages"]!;
        var france = (await server.Clans(loner, "chat/read-region", new() { ["page"] = 1, ["country"] = "fr" }))
            .Value["messages"];
        // Deleting the clan marks both entries of its administrator, also the one he wrote as a
        // player. The loner has no clan, so his entry has 0 here and a null clan_id.
        Assert.Equal(("302 301 301", "1 1 0"), (world.Column("type"), world.Column("clan_deleted")));
        Assert.Equal("""Hello Night Owls {"t":0,"id":3}""", world[0]!["message"].Row("text", "title", "icon"));
        Assert.Equal((long.Parse(clan.Id), null), ((long?)world[1]!["clan_id"], (long?)world[2]!["clan_id"]));
        Assert.Equal(loner.Id, france.Column("player_id"));

        Task<Envelope> Write(TestPlayer player, string path, string country) =>
            server.Clans(player, path, new() { ["country"] = country, ["message"] = "Hello" });
    }

    [Fact]
    public async Task Badges_and_a_new_leader_are_announced_once()
    {
        await using var server = await ServerUnderTest.Start();
        // This stronger clan holds first place, so the clan below gets clan_top at level 2.
        await TestClan.Found(server, score: 5000);
        var clan = await TestClan.Found(server, score: 50);
        var ann = await clan.Add();

        // 51 overtakes the administrator's 50 and adds the 315 entry. The 52 after it changes no
        // leader and adds none.
        await clan.Report(ann, 51);
        await clan.Report(ann, 52);
        Assert.Equal(0, (await Badge("player_life_time", 2)).Code);
        Assert.Equal(ClanErrors.DropBadge, (await Badge("player_life_time", 2)).Code);
        Assert.Equal(ClanErrors.DropBadge, (await Badge("clan_top", 1)).Code);

        var items = (await clan.Chat(ann))["timeline"]!;
        var badges = (await clan.View())["badges"];
        // Newest first: Ann's badge, a clan badge, the new leader, her joining, and a clan badge
        // from before she came. The two refused claims left no entry.
        Assert.Equal("322 323 315 304 323", items.Column("type"));
        Assert.Equal("51 50", items[2]!["info"]!["player_top"].Column("score"));
        Assert.Equal(("clan_score clan_top", "1 2"), (badges.Column("badge_id"), badges.Column("level")));

        Task<Envelope> Badge(string id, int level) =>
            clan.Send(ann, "clan-user/send-badge", new() { ["badge_id"] = id, ["level"] = level });
    }
}
