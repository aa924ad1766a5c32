/*
 * Tests perks bought with spheres, resources given to members who ask for them, and the weekly
 * battles between clans. The first battle is due three days and two hours after
 * ServerUnderTest.Beginning, at noon UTC, and the next one seven days later. A battle begins when
 * a request arrives after it is due, so its real start and its length depend on who comes and
 * when. The battle tests therefore move the clock with Advance and then send requests to see what
 * has happened.
 */
namespace Tarrowind.LocalServer.Tests.Clans;

/// <summary>Perks, resource sharing and battles.</summary>
public sealed class ModuleTests
{
    /// <summary>
    /// Time zones of Honolulu, New York, Berlin, Tokyo, Brisbane and Auckland, each with and without other players.
    /// </summary>
    public static MatrixTheoryData<int, bool> WeekendPlayers => new([-10, -5, 1, 9, 10, 13], [false, true]);

    [Fact]
    public async Task Spheres_become_points_that_raise_perks_and_return_at_a_reset()
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { MaxPerkLevel = 2 });
        var clan = await TestClan.Found(server);
        // The results fit a running count that is worth a point per 100 spheres: 450, nothing for
        // the repeat, nothing for the fall to 0, then 160. That makes 610, hence 6 points with 10
        // spheres left over, and one 320 entry for each of the two gains.
        foreach (var spheres in new[] { 450, 450, 0, 160 })
            await clan.Report(clan.Admin, 0, spheres);
        Assert.Equal("6 10", await Points());
        Assert.Equal("320 320", (await clan.Chat(clan.Admin))["timeline"].Column("type"));

        List<int> codes = [];
        // Level 1 costs one point and level 2 costs two. Perk 0 takes 1 + 2 and is refused a third
        // level by MaxPerkLevel. Perks 1 and 2 take one point each, so 1 of 6 is left, too little
        // for the second level of perk 1.
        foreach (var perk in new[] { 0, 0, 0, 1, 2, 1 })
            codes.Add((await clan.Send(clan.Admin, "clan/spend-perk", new() { ["perk_id"] = perk })).Code);

        Assert.Equal([0, 0, ClanErrors.NotPossible, 0, 0, ClanErrors.NotPossible], codes);
        Assert.Equal(("1 10", "2 1 1"), (await Points(), (await clan.View())["clan"]!["perks"].Column("level")));
        // Gives back the 5 spent points and removes the levels. The 10 spheres stay.
        await clan.Send(clan.Admin, "clan/reset-perks");
        Assert.Equal(("6 10", "[]"), (await Points(), (await clan.MainInfo(clan.Admin)).Row("perks")));

        async Task<string> Points() =>
            (await clan.Send(clan.Admin, "clan/get-perks")).Value.Row("available_perks", "spheres_count");
    }

    [Fact]
    public async Task Gifts_are_capped_wait_until_they_are_grabbed_and_may_be_grabbed_again()
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { GiftsPerDonor = 2, DonorShare = 0.4 });
        var clan = await TestClan.Found(server);
        var ann = await clan.Add();
        var bob = await clan.Add();
        var request = await clan.Ask(ann, 100);

        // 999 is cut down to 20, which is 100 × 0.4 spread over 2 gifts. A smaller gift is taken
        // as it is, so 5 more make 25.
        Assert.Equal("20 1", (await clan.Give(bob, request, 999)).Value.Row("resource_collected", "part"));
        Assert.Equal("25 2", (await clan.Give(bob, request, 5)).Value.Row("resource_collected", "part"));
        // Bob has used up his two gifts, although together they stay below his share of 40.
        Assert.Equal(ClanErrors.DonationLimit, (await clan.Give(bob, request, 20)).Code);
        Assert.Equal(ClanErrors.NoRight, (await clan.Give(ann, request, 20)).Code);
        Assert.Equal(ClanErrors.NoSuchRequest, (await clan.Give(bob, "77", 20)).Code);
        Assert.Equal(ClanErrors.TooSoon, (await clan.Send(ann, "clan-user/request-resource", TestClan.Resource(1))).Code);
        Assert.Equal("25", (await clan.NewestItem(bob))["info"].Row("cur_value"));
        // A request is open for less than a day, even if it wasn't filled.
        server.Advance(days: 1);
        Assert.Equal(ClanErrors.RequestExpired, (await clan.Give(clan.Admin, request, 20)).Code);

        // Gifts belong to the player and not to the membership, so Ann still gets them after she
        // was kicked.
        await clan.AdminDoes("kick", ann);
        var ids = (await clan.Gifts(ann)).ConvertAll(gift => gift.Row("donation_id"));
        // One unknown id makes the whole call fail, and the valid gift beside it stays where it
        // was.
        Assert.Equal("false", (await Grab(ids[0], "77")).Value.Row("grabbed"));
        Assert.Equal(2, (await clan.Gifts(ann)).Count);
        // Repeating the same call succeeds again, so a client that missed the first reply can
        // simply ask once more.
        for (var attempt = 0; attempt < 2; attempt++)
            Assert.Equal("true", (await Grab(ids[0], ids[1])).Value.Row("grabbed"));
        Assert.Empty(await clan.Gifts(ann));

        Task<Envelope> Grab(string first, string second) =>
            clan.Send(ann, "clan-user/grab-resources", new() { ["donations[0]"] = first, ["donations[1]"] = second });
    }

    [Fact]
    public async Task Twenty_who_give_at_once_fill_a_request_exactly()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        var donors = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => clan.Add()));
        var request = await clan.Ask(clan.Admin, 100);

        // Five gifts of 20 make up the 100. The other fifteen are told that there is no such
        // request, as if the filled one didn't exist. A sum above 100 would mean that two donors
        // had filled the same gap.
        var replies = await Task.WhenAll(donors.Select(donor => clan.Give(donor, request, 20)));

        Assert.Equal(5, replies.Count(reply => reply.Code == 0));
        Assert.Equal(15, replies.Count(reply => reply.Code == ClanErrors.NoSuchRequest));
        Assert.Equal(100, (await clan.Gifts(clan.Admin)).Sum(gift => (double)gift["value"]!));
    }

    [Fact]
    public async Task A_battle_counts_its_own_time_then_stands_still_and_grants_each_prize_whenever_asked()
    {
        // Two members are the minimum, which keeps out tooSmall with its lone administrator. Two
        // personal prizes go to the two best scorers.
        await using var server = await ServerUnderTest.Start(new ClanRules { MinBattleMembers = 2, PersonalPrizes = 2 });
        var owls = await TestClan.Found(server);
        var foxes = await TestClan.Found(server);
        var tooSmall = await TestClan.Found(server);
        var owl = await owls.Add(score: 40);
        var fox = await foxes.Add(score: 10);
        var start = ServerUnderTest.Beginning.AddDays(3).AddHours(2).ToUnixTimeSeconds();
        Assert.Equal($"{start} false", (await owls.MainInfo(owl)).Row("next_battle_time", "have_battle"));

        server.Advance(days: 3, hours: 2);
        // Joins after the start, so his 30 points add nothing to the owls, who get only 43 - 40 =
        // 3 from owl.
        var latecomer = await owls.Add();
        await owls.Report(latecomer, 30);
        await owls.Report(owl, 43);
        await foxes.Report(fox, 15);
        await foxes.Report(foxes.Admin, 1);
        Assert.Equal($"{start + 7 * 86400} true", (await owls.MainInfo(owl)).Row("next_battle_time", "have_battle"));
        Assert.Equal("false", (await tooSmall.MainInfo(tooSmall.Admin)).Row("have_battle"));
        Assert.Equal("1 40 3", (await owls.Standing(owl))["clan_user"].Row("battle_id", "battle_start_score", "battle_score"));
        Assert.Equal(ClanErrors.TooSoon, (await Ask(fox, "grab-battle-reward")).Code);

        // The battle is over by now. Neither the 99 points nor owl's leaving may change the
        // result, which stays at 3 for the owls and 5 + 1 = 6 for the foxes.
        server.Advance(days: 1);
        await owls.Report(owl, 99);
        await owls.Send(owl, "clan-user/leave-clan");

        var standings = (await Ask(fox, "battle-info")).Value["battle"]!["clans"];
        Assert.Equal(($"{foxes.Id} {owls.Id}", "6 3"), (standings.Column("id"), standings.Column("score")));
        Assert.Equal("5 3 1 0", (await Ask(fox, "battle-top-users")).Value["users"].Column("battle_score"));
        Assert.Contains("clan_battles", (await foxes.View())["badges"].Column("badge_id"));
        // The best scorer is paid, and is told so again when he repeats the request. The
        // administrator of the foxes is third with 1 point, behind owl, and gets nothing.
        foreach (var (player, isPaid) in new[] { (fox, true), (fox, true), (foxes.Admin, false), (latecomer, false) })
            Assert.Equal(isPaid, (bool)(await Ask(player, "grab-battle-reward")).Value["success"]!);

        // Seven days after the first start the second battle begins, with everything gained before
        // left out of its score.
        server.Advance(days: 6);
        Assert.Equal("2 0", (await foxes.Standing(fox))["clan_user"].Row("battle_id", "battle_score"));

        Task<Envelope> Ask(TestPlayer player, string command) =>
            server.Clans(player, $"clan-user/{command}", new() { ["battle_id"] = 1 });
    }

    /// <summary>
    /// A row gives the hours from the scheduled noon UTC until somebody comes, and how long the
    /// battle then lasts. Who comes at noon gets 18 hours, until 06:00. At 04:00 it is 4 hours, at
    /// 19:00 two days later 11, again until 06:00. At 10:00 on the last day only 2 are left,
    /// because the next battle is due at noon. The last two rows put the clock back to long before
    /// the clan was founded.
    /// </summary>
    [Theory]
    [InlineData(0, 18)]
    [InlineData(16, 4)]
    [InlineData(2 * 24 + 7, 11)]
    [InlineData(6 * 24 + 22, 2)]
    [InlineData(-400 * 24, 18)]
    [InlineData(-21_919 * 24, 18)]
    public async Task A_battle_begins_when_somebody_comes_and_is_over_before_the_next(int hoursAfterNoon, int length)
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { MinBattleMembers = 1 });
        var clan = await TestClan.Found(server);
        Assert.Equal("false", (await clan.MainInfo(clan.Admin)).Row("have_battle"));

        server.Advance(days: 3, hours: 2 + hoursAfterNoon);
        // This request begins the battle, so its length is counted from now and not from the
        // scheduled noon.
        var info = await clan.MainInfo(clan.Admin);
        var battle = (await clan.Send(clan.Admin, "clan-user/battle-info", new() { ["battle_id"] = 1 })).Value["battle"]!;
        var start = (long)battle["start_date"]!;
        var end = (long)battle["end_date"]!;

        Assert.Equal("true", info.Row("have_battle"));
        Assert.Equal(server.Now + length * 3600, end);
        Assert.InRange(server.Now, start, end);
        // The next battle may follow directly on the end of this one, and is at most seven days
        // away from its start.
        Assert.InRange((long)info["next_battle_time"]!, end, start + 7 * 86_400);
    }

    /// <param name="isAlone">If false, somebody else plays around the clock, so the battles begin on time, at noon UTC.</param>
    [Theory]
    [MemberData(nameof(WeekendPlayers))]
    public async Task Who_plays_on_weekends_fights_in_each_battle_and_sees_its_end_on_Sunday(int hoursAheadOfUtc, bool isAlone)
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { MinBattleMembers = 1 });
        var clan = await TestClan.Found(server);
        var other = await TestClan.Found(server);
        var score = 0;
        // The same battle can be seen on several hours of a Sunday, so each id is kept once.
        var seen = new HashSet<string>();

        // Walks through two weeks hour by hour. The clock is moved in the loop's header, which
        // continue reaches as well, so the hours without play pass too.
        for (var hour = 0; hour < 2 * 7 * 24; hour++, server.Advance(hours: 1))
        {
            if (!isAlone)
                await other.MainInfo(other.Admin);
            var local = DateTimeOffset.FromUnixTimeSeconds(server.Now).AddHours(hoursAheadOfUtc);
            // The player is there from 14:00 to 16:00 and from 19:00 to 21:00 of his own time, on
            // both days of the weekend.
            if (local is not { DayOfWeek: DayOfWeek.Saturday or DayOfWeek.Sunday, Hour: (>= 14 and < 17) or (>= 19 and < 22) })
                continue;

            // The score rises with each hour played, so any such hour within a battle yields
            // points.
            await clan.Report(clan.Admin, ++score);
            var own = (await clan.Standing(clan.Admin))["clan_user"]!;
            var isOver = !(bool)(await clan.MainInfo(clan.Admin))["have_battle"]!;
            // A battle is counted only if it is over on the player's own Sunday while he can still
            // see the points he made in it.
            if (local.DayOfWeek == DayOfWeek.Sunday && isOver && (double)own["battle_score"]! > 0)
                seen.Add(own.Row("battle_id"));
        }

        Assert.Equal(["1", "2"], seen);
    }
}
