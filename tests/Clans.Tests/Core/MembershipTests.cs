/*
 * Follows players through founding, joining, promotion, kicking, leaving and disbanding, and
 * checks that membership and crystals stay right when replies are late, lost or broken. The
 * players of a test share one server, but each has a core and state of their own, so a player
 * usually needs Refresh to learn what another has done. Faults are set by path after the players
 * are prepared, because the preparation needs a working server, and are cleared before a step that
 * relies on one. Fault.LostReply means that the server has acted and Fault.Dead that it has not,
 * and many tests run both to tell the two apart.
 */
namespace Tarrowind.Clans.Tests.Core;

public sealed class MembershipTests : ClansTest
{
    [Fact]
    public void Two_players_see_what_the_other_does_from_founding_to_disbanding() => Play(async () =>
    {
        var ann = World.Player;
        var bob = await World.AddPlayer("Bob", icon: 5);
        // The markup in the title must survive as plain text: the same string is expected in Bob's
        // state after he is kicked. Founding costs 50 of the 1000 crystals.
        var clan = await ann.Found("Stone <b>Owls", isPublic: false, emblem: 3, description: "Hoot");
        Assert.Equal((ClanRole.Administrator, 950), (ann.State.Role, ann.Game.Crystals));
        Assert.Equal((1, "Hoot"), (clan.Amount, clan.Description));

        var found = Assert.Single(await Succeeds(bob.Core.SearchClan(new ClanSearch(clan.Tag, null, false, true), 1)));
        // The clan is not public, so joining only makes Bob an applicant: IsUserInClan is already
        // true, but his role stays None and he can't write yet.
        await bob.Join(found);
        Assert.Equal((true, ClanRole.None), (bob.State.IsUserInClan, bob.State.Role));
        await Fails(-1, bob.Core.SendMessage(new ChatMessage("Too early")));

        await ann.Refresh();
        Assert.Equal(1, ann.State.JoinRequestsCount);
        Assert.Equal(bob.Id, Assert.Single(await Succeeds(ann.Core.GetIncomingPlayers())).Id);
        var profile = ann.State.ProfileCache.GetCachedPlayer(bob.Id);
        Assert.Equal(("Bob", new PredefinedIcon(5)), (profile.Nickname, profile.Icon));
        // PromotePlayer moves a player up by one step. This first call turns the applicant into a
        // member, and the second one further down turns the member into a moderator, who may unpin
        // messages.
        await Succeeds(ann.Core.PromotePlayer(bob.Id));
        Assert.Equal(0, ann.State.JoinRequestsCount);

        await bob.Refresh();
        // The quote, the SQL and the emoji must come back unchanged from the server when Bob reads
        // the pinned message.
        await bob.Say("Hello '; DROP TABLE clans; 🙂");
        await ann.Refresh();
        Assert.True(ann.State.UnreadedMessageCount > 0);
        // Loading the first page of the timeline also marks the messages as read, which is why the
        // unread count is checked before and after this call.
        var said = (await Succeeds(ann.Core.GetTimeline(1))).FeedItems.Single(static item => item.IsAnyMessage());
        Assert.Equal(0, ann.State.UnreadedMessageCount);
        await Succeeds(ann.Core.PinMessage(said.id));
        Assert.Equal("Hello '; DROP TABLE clans; 🙂", (await Succeeds(bob.Core.GetTimeline(1))).PinnedItem!.info.message);

        await Succeeds(ann.Core.PromotePlayer(bob.Id));
        await bob.Refresh();
        Assert.True(bob.State.LastFeedItemId >= said.id);
        await Succeeds(bob.Core.UnpinMessage());
        await Succeeds(ann.Core.DemotePlayer(bob.Id));
        Assert.Equal(ClanRole.Member, ann.State.Clan!.GetUserClanRole(bob.Id));

        await Succeeds(ann.Core.KickFromClan(bob.Id));
        // Bob's state still holds the clan, and only the refusal tells him that something has
        // changed. It clears Validated, and the refresh that follows brings the reason and the
        // kicker.
        await Fails(9, bob.Core.SendMessage(new ChatMessage("Still here?")));
        Assert.False(bob.State.Validated);
        await bob.Refresh();
        // The clan itself is gone from the state, but its title and icon are kept along with who
        // did the kicking.
        Assert.Equal(
            (UserStatus.Kicked, ann.Id, "Stone <b>Owls", new PredefinedIcon(3), null),
            (bob.State.UserStatus, bob.State.KickerId, bob.State.ClanTitle, bob.State.ClanIcon, bob.State.Clan));

        await Succeeds(ann.Core.UpdateClanRequest(
            new ClanEdit(ann.Id, ann.State.Clan) { IsPublic = true, Description = "Hoot!" }));
        Assert.Equal("Hoot!", ann.State.Clan.Description);
        await bob.Join(clan);
        await Succeeds(bob.Core.LeaveClan());
        Assert.Equal((UserStatus.Left, null), (bob.State.UserStatus, bob.State.Clan));
        await bob.Join(clan);
        await Succeeds(ann.Core.DeleteClan());
        await bob.Refresh();
        // The founder gets the same status as the other members and is named as her own kicker.
        Assert.All([ann, bob], player =>
            Assert.Equal((UserStatus.ClanDisbanded, ann.Id), (player.State.UserStatus, player.State.KickerId)));

        Assert.Equal([PlaceOfSpendResources.CreateClan, PlaceOfSpendResources.UpdateClan], ann.Game.Purchases);
        Assert.Equal(["krgc_clans_clan_created", "krgc_clans_clan_updated", "krgc_clans_disband_clan"], ann.Game.Reported);
        // Bob joins three times and leaves once by choice, so repeated reports are folded before
        // the order is compared.
        Assert.Equal(["krgc_clans_join_clan", "Сообщений в клане", "krgc_clans_leave_clan"], bob.Game.Reported.Distinct());
    });

    [Fact]
    public void A_moderator_who_was_demoted_learns_it_from_the_first_refusal() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var ann = players[0];
        var bob = players[1];
        await Succeeds(ann.Core.PromotePlayer(bob.Id));
        await bob.Refresh();
        await Succeeds(ann.Core.DemotePlayer(bob.Id));

        // No refresh follows: the core must have corrected Bob's role by the time the refused call
        // returns.
        await Fails(3, bob.Core.UnpinMessage());

        Assert.Equal(ClanRole.Member, bob.State.Role);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_promotion_without_an_answer_is_known_at_once(bool hasArrived) => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var ann = players[0];
        var bob = players[1];
        // Only the promotion itself is disturbed, so other requests can still tell the core
        // whether it has arrived. With a lost reply Bob is a moderator on the server and the call
        // counts as a success; with a dead path he stays a member and it fails.
        Faults.Set("/clans/clan-user/promote-user", hasArrived ? Fault.LostReply : Fault.Dead, AllTries);

        Assert.Equal(hasArrived, (await ann.Core.PromotePlayer(bob.Id)).Succeeded);
        Assert.Equal(hasArrived ? ClanRole.Moderator : ClanRole.Member, ann.State.Clan!.GetUserClanRole(bob.Id));
    });

    [Fact]
    public void A_server_that_comes_back_after_the_start_is_found_by_itself() => Play(async () =>
    {
        var bob = (await ClanOf("Ann", "Bob"))[1];
        bob.Core.Services.Save();
        // Without a number of times the fault lasts until Clear, so the restarted core can't
        // initialize.
        Faults.Set("/clans", Fault.Dead);
        bob = await World.Restart(bob);
        await Pause();
        Assert.False(bob.Core.Initialized);

        Faults.Clear();
        // Nothing is called on the core here. The passing of frame time alone must lead to a new
        // attempt within these 62 seconds.
        await Pause(62);

        Assert.True(bob.State.IsUserInClan);
    });

    [Fact]
    public void Nothing_is_sent_for_a_player_who_has_not_registered() => Play(
        async () =>
        {
            await Pause(2);
            // The code -1 stands for a refusal by the game itself: the check of the request paths
            // below shows that nothing went to the clans server.
            await Fails(-1, World.Core.CreateClanRequest(new ClanEdit(World.Player.Id) { Title = "Owls" }));
            await Fails(-1, World.Core.JoinClan(new Clan("1")));
            Assert.DoesNotContain(World.Server.Requests.Paths, static path => path.StartsWith("/clans"));

            // The profile is accepted even while the clans server is down.
            Faults.Set("/clans", Fault.Dead);
            await World.Player.Register("Ann");
            Assert.Equal((true, false), (World.Core.State.Registered, World.Core.Initialized));
        },
        new ClansPlayground { Nickname = null });

    [Theory]
    [MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer))]
    public void Crystals_are_spent_only_after_the_servers_yes(string fault) => Play(async () =>
    {
        var ann = World.Player;
        // The fault stays until Clear, so retries can't rescue the request. The failed founding
        // must leave all 1000 crystals, and the one that works takes 50 once.
        Faults.Set("/clans/clan/create", TestServer.FaultOf(fault));
        Assert.False((await ann.Core.CreateClanRequest(new ClanEdit(ann.Id) { Title = "Owls" })).Succeeded);
        Faults.Clear();
        Assert.Equal((1000, null), (ann.Game.Crystals, ann.State.Clan));

        await ann.Found("Owls");
        Assert.Equal(950, ann.Game.Crystals);
    });

    [Fact]
    public void Two_purchases_at_once_cannot_share_the_same_crystals() => Play(async () =>
    {
        var ann = World.Player;
        // Founding costs 50 and a changed profile 10, so 55 crystals pay for either but not for
        // both. The two calls start before any answer is in, so the second must already see the 50
        // as taken. Afterwards 5 are left, too few for another try.
        ann.Game.Crystals = 55;
        var replies = await Task.WhenAll(
            ann.Core.CreateClanRequest(new ClanEdit(ann.Id) { Title = "Owls" }),
            ann.Core.UpdatePlayerRequest("Anna", null, "fr"));

        Assert.Equal([true, false], replies.Select(static reply => reply.Succeeded));
        await Fails(-1, ann.Core.UpdatePlayerRequest("Anna", null, "fr"));
        Assert.Equal((5, "Alice"), (ann.Game.Crystals, ann.Game.Nickname));
    });

    [Fact]
    public void A_clan_that_is_paid_for_counts_as_founded_even_if_it_does_not_load() => Play(async () =>
    {
        var ann = World.Player;
        // Lets the work from the start finish first, so that the single fault hits the load that
        // follows the founding and not an earlier one.
        await Pause();
        Faults.Set("/clans/clan-user/main-info", Fault.Status500, 1);
        await Succeeds(ann.Core.CreateClanRequest(new ClanEdit(ann.Id) { Title = "Owls" }));
        await Pause();

        Assert.Equal(("Owls", true, 950), (ann.State.Clan?.Title, ann.State.Validated, ann.Game.Crystals));
    });

    [Theory]
    [InlineData(false, 950)]
    [InlineData(true, 1000)]
    public void A_clan_that_its_founder_sees_late_is_founded_once_and_paid_for_if_an_answer_came(
        bool isReplyLost, double crystals) => Play(
        async () =>
        {
            var ann = World.Player;
            if (isReplyLost)
                Faults.Set("/clans/clan/create", Fault.LostReply, AllTries);
            // With this path dead the founder can't see the new clan. If the answer to the
            // founding came, the call succeeds and 50 crystals are paid; if it was lost, the call
            // fails and nothing is paid.
            Faults.Set("/clans/clan-user/view", Fault.Dead);
            Assert.Equal(!isReplyLost, (await Found()).Succeeded);
            await Pause();
            Assert.False(ann.State.IsUserInClan);

            Faults.Clear();
            // The second call can't get an answer to its founding either, so it can succeed only
            // by finding the clan that exists already. It must neither found a second one nor
            // charge again: 950 stays 950 and 1000 stays 1000.
            Faults.Set("/clans/clan/create", Fault.LostReply);
            await Succeeds(Found());

            Assert.Equal(("Owls", crystals), (ann.State.Clan?.Title, ann.Game.Crystals));
            Assert.Equal([1], World.Server.Query<int>("SELECT count(*) FROM clans"));

            Task<Reply<Null>> Found() => ann.Core.CreateClanRequest(new ClanEdit(ann.Id) { Title = "Owls" });
        },
        AsShipped);

    [Fact]
    public void A_clan_is_paid_for_when_a_validation_tells_of_it_before_its_founding_has_failed() => Play(async () =>
    {
        var ann = World.Player;
        // The server founds the clan at once but holds the answer for 60 seconds of frame time,
        // which leaves room for a validation to overtake it.
        Faults.Set("/clans/clan/create", Fault.HoldReply(Host.Stage.DelayReal(60)));
        var founding = ann.Core.CreateClanRequest(new ClanEdit(ann.Id) { Title = "Owls" });
        await Pause();

        await ann.Refresh();
        // Set only after the refresh has shown the clan to Ann. From here on the founding can't
        // get a good answer, yet the price must still be taken, because the clan is known to
        // exist.
        Faults.Set("/clans", Fault.Dead);
        await founding;

        Assert.Equal(("Owls", 950), (ann.State.Clan?.Title, ann.Game.Crystals));
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_changed_clan_is_paid_for_although_only_its_reply_was_lost(bool isChanged) => Play(
        async () =>
        {
            var ann = (await ClanOf("Ann"))[0];
            var title = ann.State.Clan!.Title;
            // Read after the clan was founded, so that only the price of the edit, 10 crystals,
            // can make a difference.
            var crystals = ann.Game.Crystals;
            Faults.Set("/clans/clan/update", isChanged ? Fault.LostReply : Fault.Dead, AllTries);

            var reply = await ann.Core.UpdateClanRequest(new ClanEdit(ann.Id, ann.State.Clan) { Title = "Bobcats" });

            Assert.Equal(isChanged, reply.Succeeded);
            Assert.Equal(isChanged ? ("Bobcats", crystals - 10) : (title, crystals), (ann.State.Clan.Title, ann.Game.Crystals));
        },
        AsShipped);

    /// <summary>
    /// All servers are down until the player restarts or tries again, so the game can't find out whether the edit has arrived.
    /// </summary>
    [Theory]
    [InlineData("clan", true, "restarts", "Owls", 0)]
    [InlineData("clan", true, "tries again", "Owls", 10)]
    [InlineData("clan", false, "restarts", "Clan of Ann", 0)]
    [InlineData("clan", false, "tries again", "Owls", 10)]
    [InlineData("profile", true, "restarts", "Ann", 0)]
    [InlineData("profile", true, "tries again", "Owls", 10)]
    [InlineData("profile", false, "restarts", "Ann", 0)]
    [InlineData("profile", false, "tries again", "Owls", 10)]
    public void An_edit_whose_answers_are_all_lost_is_free_until_an_answer_comes(
        string what, bool hasArrived, string then, string name, double price) => Play(
        async () =>
        {
            var ann = (await ClanOf("Ann"))[0];
            var crystals = ann.Game.Crystals;
            ann.Core.Services.Save();
            Faults.Set("/clans", Fault.Dead);
            Faults.Set("/game", Fault.Dead);
            // Both servers are dead by now, and the path of the edit gets a fault of its own. With
            // a lost reply the edit is stored, but no other request can tell the game so.
            Faults.Set(what == "clan" ? "/clans/clan/update" : "/game/player/update",
                hasArrived ? Fault.LostReply : Fault.Dead, AllTries);
            Assert.False((await Edit()).Succeeded);
            Assert.Equal(crystals, ann.Game.Crystals);

            Faults.Clear();
            // A restart never charges: an edited clan shows its new title for free, while the
            // profile keeps the name Ann even if the edit has arrived. Trying again gets an answer
            // and costs 10 once, whether or not the first edit was stored.
            if (then == "restarts")
                ann = await World.Restart(ann);
            else
                await Succeeds(Edit());
            // A charge that comes late, from background work or from the refresh, has to show up
            // before the crystals are compared.
            await Pause();
            await ann.Refresh();
            await Pause();

            Assert.Equal(name, what == "clan" ? ann.State.Clan!.Title : ann.Game.Nickname);
            Assert.Equal(crystals - price, ann.Game.Crystals);

            Task<Reply<Null>> Edit() => what == "clan"
                ? ann.Core.UpdateClanRequest(new ClanEdit(ann.Id, ann.State.Clan) { Title = "Owls" })
                : ann.Core.UpdatePlayerRequest("Owls", null, "fr");
        },
        AsShipped);

    [Fact]
    public void An_applicant_who_is_accepted_again_after_lost_answers_does_not_become_a_moderator() => Play(async () =>
    {
        var ann = World.Player;
        var bob = await World.AddPlayer("Bob");
        await bob.Join(await ann.Found("Owls", isPublic: false));
        await ann.Refresh();
        Faults.Set("/clans", Fault.Dead);
        // Every repeated promotion could move Bob one step further, from applicant to member to
        // moderator. Ann gets no answer and doesn't know that he is a member already, so her next
        // call must ask for the same step again and not for a new one.
        Faults.Set("/clans/clan-user/promote-user", Fault.LostReply, AllTries);
        Assert.False((await ann.Core.PromotePlayer(bob.Id)).Succeeded);

        Faults.Clear();
        await Succeeds(ann.Core.PromotePlayer(bob.Id));
        await bob.Refresh();

        Assert.Equal((ClanRole.Member, ClanRole.Member), (bob.State.Role, ann.State.Clan!.GetUserClanRole(bob.Id)));
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_applies_again_is_answered_again_although_the_last_answers_were_lost(bool isAccepted) => Play(async () =>
    {
        var ann = World.Player;
        var bob = await World.AddPlayer("Bob");
        var clan = await ann.Found("Owls", isPublic: false);
        // Set once, outside the loop, with just enough faults for one request to fail for good.
        // The second round checks that a new application is answered anew and not taken for the
        // one already dealt with.
        Faults.Set($"/clans/clan-user/{(isAccepted ? "promote" : "kick")}-user", Fault.LostReply, AllTries);
        for (var applications = 0; applications < 2; applications++)
        {
            await bob.Join(clan);
            await ann.Refresh();

            await Succeeds(ann.Core.AnswerApplicant(bob.Id, isAccepted));

            await bob.Refresh();
            Assert.Equal((isAccepted, isAccepted), (bob.State.IsUserInClan, bob.State.Role.IsClanMember()));
            // An accepted player has to leave before applying again; a rejected one is outside
            // already.
            if (isAccepted)
                await Succeeds(bob.Core.LeaveClan());
        }
    });

    [Theory]
    [InlineData("clan-user/view", true)]
    [InlineData("clan/view", true)]
    [InlineData("clan-user/main-info", true)]
    [InlineData("clan-user/main-info", false)]
    public void A_late_reply_does_not_bring_an_old_clan_back(string path, bool leavesByChoice) => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var bob = players[1];
        var late = new TaskCompletionSource();
        // Holds one reply only. The validation started next takes it, so the requests that follow
        // on the same path are answered normally and can overtake it.
        Faults.Set($"/clans/{path}", Fault.HoldReply(late.Task), 1);
        var overtaken = bob.Core.Validate();
        await Pause();

        await Succeeds(leavesByChoice ? bob.Core.LeaveClan() : players[0].Core.KickFromClan(bob.Id));
        // Bob learns of being kicked only by asking, whereas leaving changes his own state
        // directly.
        if (!leavesByChoice)
            await bob.Refresh();
        // Subscribed before the held reply is let go, so that even a brief return of the old clan
        // fails the test, not just one that lasts until the final check.
        bob.State.OnClanChanged += Assert.Null;
        late.SetResult();
        await overtaken;

        Assert.Equal((false, null), (bob.State.IsUserInClan, bob.State.Clan));
    });

    [Fact]
    public void A_late_reply_to_leaving_does_not_take_the_player_out_of_their_next_clan() => Play(async () =>
    {
        var bob = (await ClanOf("Ann", "Bob"))[1];
        var late = new TaskCompletionSource();
        Faults.Set("/clans/clan-user/leave-clan", Fault.HoldReply(late.Task), 1);
        var leaving = bob.Core.LeaveClan();
        await Pause();
        // The server has let Bob go although his own call is still waiting. The refresh shows him
        // that he is out, so he can found the next clan before the old answer arrives.
        await bob.Refresh();
        await bob.Found("Bobcats");

        late.SetResult();
        await Succeeds(leaving);

        Assert.Equal("Bobcats", bob.State.Clan?.Title);
    });

    [Theory]
    [InlineData("clan-user/join-clan")]
    [InlineData("clan/delete")]
    public void A_change_of_membership_without_an_answer_is_learnt_at_once(string path) => Play(
        async () =>
        {
            var ann = (await ClanOf("Ann"))[0];
            var bob = await World.AddPlayer("Bob");
            Faults.Set($"/clans/{path}", Fault.LostReply, AllTries);
            // Only the chosen arm runs, so exactly one change is started. Unlike a promotion, it
            // is reported as failed although it took effect, but the state is already right: Bob
            // is in the clan, or Ann is out of it.
            var (player, change) = path switch
            {
                "clan/delete" => (ann, ann.Core.DeleteClan()),
                _ => (bob, bob.Core.JoinClan(new Clan(ann.State.Clan!.Id))),
            };

            Assert.Equal((false, player == bob), ((await change).Succeeded, player.State.IsUserInClan));
        },
        AsShipped);

    [Theory]
    [InlineData("clan-user/view", """{"error_code":0,"response":7}""")]
    [InlineData("clan-user/view", """{"error_code":0}""")]
    [InlineData("clan/view", """{"error_code":0,"response":{"clan":[1,2]}}""")]
    [InlineData("clan-user/main-info", "<html>")]
    public void A_validation_that_breaks_off_changes_nothing(string path, string body) => Play(async () =>
    {
        var ann = (await ClanOf("Ann"))[0];
        var clan = ann.State.Clan;
        var user = ann.State.User;
        // Some of these bodies claim success with an error code of 0 but hold a response of the
        // wrong shape or none, so the code alone doesn't make a reply usable.
        Faults.Set($"/clans/{path}", Fault.Body(body));

        Assert.False((await ann.Core.Validate()).Succeeded);
        // Validated stays true here, whereas a refusal after a kick clears it: an unreadable reply
        // says nothing about the membership.
        Assert.Equal((clan, user, true), (ann.State.Clan, ann.State.User, ann.State.Validated));
    });

    [Fact]
    public void The_score_is_reported_no_more_often_than_its_importance_allows_and_needs_no_perks() => Play(
        async () =>
        {
            var ann = (await ClanOf("Ann"))[0];
            ann.Game.Score = 12.5;
            World.Skip(TimeSpan.FromSeconds(20));

            // Twenty seconds are too short a gap for a report of default importance but enough for
            // an important one.
            await Fails(-1, ann.Core.UpdateScore(ClanCore.UpdateImportance.Default));
            await Succeeds(ann.Core.UpdateScore(ClanCore.UpdateImportance.Important));
            Assert.Equal(12.5, ann.State.Clan!.Score);

            // Sets the clock back by a day, which must not delay the next report.
            World.Skip(TimeSpan.FromDays(-1));
            // The time since the last report is now about minus 86,400 seconds. Merely testing
            // whether it is below the required gap would block reports for a day.
            await Succeeds(ann.Core.UpdateScore(ClanCore.UpdateImportance.Default));
        },
        AsShipped);

    [Fact]
    public void The_wish_for_pushes_follows_the_player_into_the_next_clan() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var bob = players[1];
        await Succeeds(bob.Core.SwitchPushes(true));
        // Asking for the same setting twice must succeed and leave it on, so the call sets a value
        // and doesn't toggle it.
        await Succeeds(bob.Core.SwitchPushes(true));
        await Succeeds(bob.Core.LeaveClan());
        await bob.Found("Bobcats");
        await Pause();
        await bob.Refresh();

        Assert.True(bob.State.User!.PushesEnabled);
    });
}
