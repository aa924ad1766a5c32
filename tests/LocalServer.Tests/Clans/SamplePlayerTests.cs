/*
 * Plays real players in clans beside the server's sample players and checks how the samples join,
 * apply, donate, fight and rank. A test starts a server under test, sends commands through
 * TestClan handles and moves the server's clock with Advance, so that weeks pass without waiting.
 * Only the long first test gives the server a folder, because its world must outlive a restart
 * before each visit. Where the wire shows too little, tests read or change the database through
 * server.Host.
 */
using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests.Clans;

/// <summary>What clans offer to real players when the others are sample players.</summary>
public sealed class SamplePlayerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no two tests share this folder.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("server-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>The players stay away on weekends, and once for 13 days.</summary>
    [Fact]
    public async Task A_lone_founder_a_lone_member_and_friends_miss_no_battle_and_their_clans_grow_to_a_dozen()
    {
        var server = await ServerUnderTest.Start(new ServerSettings(folder));
        var founders = await TestClan.Found(server, score: 12);
        var friends = await TestClan.Found(server, score: 9);
        // Clan 1 isn't founded here: the sample world already has it, and the handle only names
        // it. Its "admin" is a plain new player who still has to join.
        var member = new TestClan(server, id: "1", await server.NewPlayer());
        await member.Join(member.Admin, 12);
        (string Clan, TestPlayer Player)[] players =
        [
            (founders.Id, founders.Admin), (member.Id, member.Admin),
            (friends.Id, friends.Admin), (friends.Id, await friends.Add()),
        ];
        // A set of battle ids for each player, so that a battle seen on several visits counts
        // once.
        var battles = players.ToDictionary(each => each.Player, _ => new HashSet<string>());
        List<string> sizes = [];

        // Days 3 and 4 of each week are left out, and so are days 20 to 32. The visits are thus on
        // days 0, 1, 2, 5, 6 and so on up to 19, then from 33 to 44.
        foreach (var day in Enumerable.Range(0, 47).Where(static day => day % 7 is not (3 or 4) && day is < 20 or > 32))
        {
            // The server is off between two visits.
            await server.DisposeAsync();
            // The log is read after the server has stopped, so that errors during its shutdown
            // count too.
            Assert.Empty(server.Log);
            server = await ServerUnderTest.Start(new ServerSettings(folder));
            // The number is the day since the first visit, not the distance from the last one:
            // after the visit on day 19, the next server is moved on by 33 days, not by 14.
            server.Advance(day);
            for (var minute = 0; minute < 3; minute++, server.Advance(seconds: 60))
            {
                foreach (var (clan, player) in players)
                    await Play(new TestClan(server, clan, player), battles[player]);
            }

            sizes.Add((await new TestClan(server, founders.Id, founders.Admin).View())["clan"].Row("amount_users"));
        }

        await server.DisposeAsync();
        // Distinct keeps the first occurrence of each size, so visits without growth drop out and
        // a jump such as 5 to 7 would show as a gap.
        Assert.Equal("3 4 5 6 7 8 9 10 11 12", string.Join(' ', sizes.Distinct()));
        Assert.All(battles.Values, static fought => Assert.Equal(5, fought.Count));
    }

    [Fact]
    public async Task A_founder_who_declines_everybody_meets_nobody_twice_and_has_peace_in_the_end()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server, ClanForm(isPublic: false, requirement: 20));
        List<string> declined = [];
        List<int> perDay = [];
        for (var day = 0; day < 20; day++, server.Advance(days: 1))
        {
            var before = declined.Count;
            // Each day has six looks at the applications, a minute apart, so that somebody who was
            // declined has time to apply again on the same day.
            for (var minute = 0; minute < 6; minute++, server.Advance(seconds: 60))
            {
                var incoming = (await clan.Send(clan.Admin, "clan/incoming-players")).Value["incoming"];
                foreach (var applicant in incoming.Items())
                {
                    Assert.True((double)applicant["score"]! >= 20);
                    declined.Add(applicant.Row("player_id"));
                    // Declining is a kick. It is signed by the admin and needs only the target's
                    // id, hence the empty key.
                    Assert.Equal(0, (await clan.AdminDoes("kick", new TestPlayer(declined[^1], ""))).Code);
                }
            }

            perDay.Add(declined.Count - before);
        }

        // Three applicants come on the first day, one on each of the next nine, and none on the
        // last ten. That makes 12, and the next line proves that they are 12 different players.
        Assert.Equal([3, .. Enumerable.Repeat(1, 9), .. new int[10]], perDay);
        Assert.Equal(12, declined.Distinct().Count());
    }

    [Fact]
    public async Task Who_has_won_every_wave_still_founds_no_clan_among_the_best()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server, score: 60);

        // The founder has score 60 both as a player and in the clan, and the clan must still show
        // no badge.
        await clan.Report(clan.Admin, 60);

        Assert.Equal("", (await clan.View())["badges"].Column("badge_id"));
    }

    [Fact]
    public async Task Nobody_follows_a_founder_while_there_are_more_clans_than_samples()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server);
        // One clan for each sample player, plus the founder's own, makes one clan more than there
        // are samples. The 0 in created marks these rows for the update below.
        server.Host.Execute("INSERT INTO clans (created) SELECT 0 FROM sample_players");
        server.Advance(seconds: 60);
        Assert.Equal("1", (await clan.View())["clan"].Row("amount_users"));

        server.Host.Execute("UPDATE clans SET is_deleted = 1 WHERE created = 0");
        server.Advance(seconds: 60);
        Assert.Equal("2", (await clan.View())["clan"].Row("amount_users"));
    }

    [Fact]
    public async Task Samples_leave_the_applicants_of_a_founder_alone_and_give_to_the_clan()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server);
        // The clan is public for these minutes, so that samples can join it as members before it
        // becomes private.
        for (var minute = 0; minute < 3; minute++, server.Advance(seconds: 60))
            await clan.View();
        await clan.Send(clan.Admin, "clan/update", new(ClanForm(isPublic: false)) { ["clan[id]"] = clan.Id });

        var friend = await clan.Add();
        await clan.Ask(clan.Admin, 100);
        server.Advance(seconds: 60);

        // Role 0 is that of an applicant. It would have changed if a sample had let the friend in.
        Assert.Equal("0", (await clan.Standing(friend))["clan_user"].Row("role"));
        // The gifts add up to just what was asked for, neither less nor more.
        Assert.Equal(100, (await clan.Gifts(clan.Admin)).Sum(gift => (double)gift["value"]!));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public async Task Rivals_score_in_a_battle_as_soon_as_it_begins(int hoursLate)
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = new TestClan(server, id: "1", await server.NewPlayer());
        await clan.Join(clan.Admin);
        // The clock stands 2 or 22 hours into day 3. Nothing is sent in between, so the rivals'
        // scores must be there at the first look.
        server.Advance(days: 3, hours: 2 + hoursLate);

        var battle = (await clan.Standing(clan.Admin))["clan_user"].Row("battle_id");
        var info = (await clan.Send(clan.Admin, "clan-user/battle-info", new() { ["battle_id"] = battle })).Value;

        Assert.All(info["battle"]!["clans"].Items(), static rival => Assert.True((double)rival["score"]! > 0));
    }

    [Fact]
    public async Task After_a_holiday_all_samples_have_looked_in()
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null));
        var clan = await TestClan.Found(server);
        server.Advance(days: 14);
        await clan.View();

        var absences = server.Host.Query<long>(
            "SELECT @Now - last_online FROM members JOIN sample_players USING (player_id)", new { server.Now });

        // A single command after 14 days is enough to bring the samples up to date: none was last
        // online more than 10 hours ago, or in the future.
        Assert.All(absences, static seconds => Assert.InRange(seconds, 0, 10 * 3600));
        // The times must be spread out. One common timestamp for all samples would pass the range
        // check alone.
        Assert.True(absences.Distinct().Count() > 100);
    }

    [Theory]
    [InlineData("GB")]
    [InlineData("de")]
    public async Task Some_samples_live_where_the_server_is(string country)
    {
        await using var server = await ServerUnderTest.Start(new ServerSettings(null) { Country = country });
        var clan = await TestClan.Found(server, ClanForm(country: country), score: 1);
        await server.UpdatePlayer(clan.Admin, 1, new() { ["Player[country]"] = country });

        // The same form serves both clan lists. The country is given once in capitals and once in
        // small letters, and either must work.
        var form = new Form { ["user_clan_id"] = clan.Id, ["page"] = 1, ["country"] = country };
        var clans = (await clan.Send(clan.Admin, "clan/local-top", form)).Value["clans"].Items();
        var players = (await server.PlayersTop(clan.Admin, "all_time", country: country)).Value["top"].Items();

        Assert.InRange(clans.Count, 3, 6);
        Assert.True(players.Count >= 10);
        Assert.True((await clan.Send(clan.Admin, "clan/top", form)).Value["country_top"].Items().Count >= 10);
    }

    private static async Task Play(TestClan clan, HashSet<string> battles)
    {
        var info = await clan.MainInfo(clan.Admin);
        var own = (await clan.Standing(clan.Admin))["clan_user"]!;
        // The battle id is noted only while a battle is on.
        if ((bool)info["have_battle"]!)
            battles.Add(own.Row("battle_id"));
        // One more than the present score, so that each report is a real increase and must be
        // accepted as an update.
        Assert.Equal("true", (await clan.Report(clan.Admin, (double)own["score"]! + 1)).Value.Row("score_updated"));
    }
}
