/*
 * Tests how players enter, rise in and leave a clan, and who may change its settings. In a private
 * clan Add yields an applicant with role 0, and each promotion raises the role by one, to member
 * (1) and then moderator (2), while the administrator has 3. In a public clan Add yields a member
 * at once. The tests build such roles, send a command, and compare its code with the state of the
 * clan or player afterwards. ClanRules makes some limits so small that a few players reach them.
 */
using static Tarrowind.LocalServer.Tests.PlainClient;

namespace Tarrowind.LocalServer.Tests.Clans;

public sealed class MembershipTests
{
    [Fact]
    public async Task Each_way_out_of_a_clan_is_told_to_the_player_and_the_chat()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server, ClanForm(isPublic: false));
        var kicked = await clan.Add(3);
        var leaver = await clan.Add(4);
        var declined = await clan.Add(5);
        var waiting = await clan.Add(6);
        await clan.AdminDoes("promote", kicked);
        await clan.AdminDoes("promote", leaver);
        // The administrator and the two accepted players count, with 3 + 4 = 7 points. Applicants
        // are listed with role 0 but add neither to the number nor to the score.
        Assert.Equal("3 7", (await clan.View())["clan"].Row("amount_users", "score"));
        Assert.Equal("0 0 1 1 3", (await clan.View())["clan"]!["clan_members"].Column("role"));

        await clan.AdminDoes("kick", kicked);
        await clan.AdminDoes("kick", declined);
        await clan.Send(leaver, "clan-user/leave-clan");
        // Newest first: the leaver's 312, the kicked player's 302, and the two acceptances (313)
        // with a clan badge between them. Declining an applicant adds no entry.
        Assert.Equal("312 302 313 323 313", (await clan.Chat(clan.Admin))["timeline"].Column("type"));
        Assert.Equal("1 0", (await clan.View())["clan"].Row("amount_users", "score"));
        Assert.Equal(ClanErrors.StaleMembership, (await clan.Say(kicked, "Still here?")).Code);
        // The clan is deleted when its administrator leaves, and the waiting applicant loses his
        // application with it.
        await clan.Send(clan.Admin, "clan-user/leave-clan");

        // State 1 means kicked, 2 left, and 4 that the clan was deleted. State 3 is shared by the
        // declined applicant, the waiting one and a player the server doesn't know.
        Assert.Equal($"1 Night Owls {clan.Admin.Id}", (await clan.Standing(kicked)).Row("state", "clan_title", "kicked_by"));
        Assert.Equal("2 Night Owls", (await clan.Standing(leaver)).Row("state", "clan_title"));
        Assert.Equal($"4 {clan.Admin.Id}", (await clan.Standing(clan.Admin)).Row("state", "kicked_by"));
        foreach (var player in new[] { declined, waiting, new TestPlayer("unknown", "") })
            Assert.Equal("3", (await clan.Standing(player)).Row("state"));
        // A deleted clan can still be viewed, but it has no place in the ranking and takes nobody
        // in.
        Assert.Equal("1 0", (await clan.View())["clan"].Row("is_deleted", "place"));
        Assert.Equal(ClanErrors.ClanChanged, (await clan.Join(leaver)).Code);
    }

    /// <summary>
    /// In a public clan the twenty compete by joining, in a private one by being accepted, because
    /// applicants don't use up capacity. The administrator holds one of the two places, so exactly
    /// one request may succeed.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Of_twenty_who_come_at_once_one_gets_the_last_place(bool isPublic)
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { Capacity = 2 });
        var clan = await TestClan.Found(server, ClanForm(isPublic: isPublic));
        var players = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => isPublic ? server.NewPlayer() : clan.Add()));

        // The requests overlap, so the server has to check for room and take it in one step.
        // Otherwise several could see the same free place.
        var replies = await Task.WhenAll(
            players.Select(player => isPublic ? clan.Join(player) : clan.AdminDoes("promote", player)));

        Assert.Single(replies, reply => reply.Code == 0);
        Assert.Equal("2", (await clan.View())["clan"].Row("amount_users"));
    }

    /// <summary>
    /// old_role is the role the leader saw. The moderator has already accepted the applicant, so
    /// "0" is outdated and "1" is right. A word instead of a number is malformed. Without old_role
    /// nothing is compared, and the promotion goes through.
    /// </summary>
    [Theory]
    [InlineData("promote", "0", ClanErrors.NotPossible)]
    [InlineData("kick", "0", ClanErrors.NotPossible)]
    [InlineData("kick", "applicant", ErrorCodes.Malformed)]
    [InlineData("kick", "1", 0)]
    [InlineData("promote", null, 0)]
    public async Task A_leader_who_saw_another_role_than_the_player_has_changes_nothing(string verb, string? seen, int code)
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server, ClanForm(isPublic: false));
        var moderator = await clan.Add();
        var applicant = await clan.Add();
        // Promoted twice, because the first promotion only turns the applicant into a member.
        await clan.AdminDoes("promote", moderator);
        await clan.AdminDoes("promote", moderator);
        Assert.Equal(0, (await Answer(moderator, "promote", "0")).Code);
        var accepted = server.Dump();

        Assert.Equal(code, (await Answer(clan.Admin, verb, seen)).Code);
        // Checks both directions: a refusal leaves the database as it was, and a success must
        // change it.
        Assert.Equal(code != 0, server.Dump() == accepted);

        Task<Envelope> Answer(TestPlayer leader, string answer, string? role) =>
            clan.Send(leader, $"clan-user/{answer}-user", new() { ["player_id"] = applicant.Id, ["old_role"] = role });
    }

    [Fact]
    public async Task Joining_requires_the_clans_score_and_room_for_another_applicant()
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { MaxApplicants = 1 });
        var clan = await TestClan.Found(server, ClanForm(isPublic: false, requirement: 10));
        var ann = await server.NewPlayer();
        var bob = await server.NewPlayer();

        // 9 is below the required 10. Bob has enough points, but Ann takes the only place for
        // applicants, and both refusals carry the same code.
        Assert.Equal(ClanErrors.ClanChanged, (await clan.Join(ann, 9)).Code);
        Assert.Equal(0, (await clan.Join(ann, 10)).Code);
        Assert.Equal(ClanErrors.ClanChanged, (await clan.Join(bob, 10)).Code);
        Assert.Equal("0", (await clan.Send(clan.Admin, "clan/incoming-players")).Value["incoming"]![ann.Id].Row("role"));
    }

    [Fact]
    public async Task Kicks_per_day_are_limited_but_declining_an_applicant_does_not_count()
    {
        await using var server = await ServerUnderTest.Start(new ClanRules { KicksPerDay = 1 });
        var clan = await TestClan.Found(server, ClanForm(isPublic: false));
        var first = await clan.Add();
        var second = await clan.Add();
        var applicant = await clan.Add();
        // Both must be members first, because only the kick of an accepted player uses up the
        // limit.
        await clan.AdminDoes("promote", first);
        await clan.AdminDoes("promote", second);

        Assert.Equal(0, (await clan.AdminDoes("kick", first)).Code);
        Assert.Equal(ClanErrors.KickLimit, (await clan.AdminDoes("kick", second)).Code);
        // Sent after the limit is reached, which shows that declining isn't blocked by it either.
        Assert.Equal(0, (await clan.AdminDoes("kick", applicant)).Code);
        server.Advance(days: 1);
        Assert.Equal(0, (await clan.AdminDoes("kick", second)).Code);
    }

    [Fact]
    public async Task A_moderator_edits_only_icon_and_requirement_and_a_title_keeps_its_bounds()
    {
        await using var server = await ServerUnderTest.Start();
        var clan = await TestClan.Found(server);
        var moderator = await clan.Add();
        await clan.AdminDoes("promote", moderator);

        // The moderator's request isn't refused as a whole. The title and is_public he sent are
        // ignored, and the requirement of 5 is taken.
        var edited = (await Edit(moderator, "Mine")).Value["updated_clan"];
        Assert.Equal("Night Owls true 5", edited.Row("title", "is_public", "join_requirement"));
        Assert.Equal("<b>Mine false", (await Edit(clan.Admin, "<b>Mine")).Value["updated_clan"].Row("title", "is_public"));
        // Too short, too short once trimmed, too long, and two that begin with a line break. The
        // last two are refused although trimming would leave a valid title.
        foreach (var title in new[] { "ab", " a  ", new('a', 26), "\nOwls", "\u2028Owls" })
            Assert.Equal(ClanErrors.TextRefused, (await Edit(clan.Admin, title)).Code);

        Task<Envelope> Edit(TestPlayer editor, string title) =>
            clan.Send(editor, "clan/update", new(ClanForm(title, isPublic: false, requirement: 5)) { ["clan[id]"] = clan.Id });
    }
}
