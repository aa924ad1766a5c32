/*
 * Checks the clan page: joining, leaving and moving between clans, the menu of a member, and the
 * answers to requests. Most tests set up clans through sample players, open the page with
 * ShowClanInfo and tap as a player would. To stage a race, they change the clan behind the page's
 * back, through another player or directly in the database, between a question and its
 * confirmation, or they hold back a reply. They then compare what is shown with what the state or
 * the server says. The page is looked up as a single one, so a test that opens several has to
 * close the earlier ones.
 */
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.LocalServer.Clans;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class ClanPageTests : ClanPagesTest
{
    private ClanInfoControllerLandscape Header => World.All<ClanInfoControllerLandscape>().Single();

    /// <summary>The text key of the only button that a stranger gets.</summary>
    private string OnlyButton =>
        Assert.Single(Header.All<Button>()).Text is var words && words.IsKey ? words.Text : ((Phrase)words.Values[0]).Text;

    /// <summary>
    /// A full clan is named before a missing score, as the first row has both. The last two rows
    /// mark the limit: a score of 10 falls short of 11 and suffices for 10.
    /// </summary>
    [Theory]
    [InlineData(50, 50, "CLANS_CLAN_FULL")]
    [InlineData(49, 11, "CLANS_CLAN_NEED_SCORE")]
    [InlineData(49, 10, "CLANS_APPLY")]
    public void A_stranger_with_a_score_of_ten_gets_one_button(int members, int requirement, string expected) => Play(async () =>
    {
        var founder = (await ClanOf("Bob"))[0];
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(new Clan(founder.State.Clan!.Id)));
        World.Player.Game.Score = 10;

        // The header is given a made-up clan directly, which saves filling a real one with 50
        // members.
        Header.Show(
            new Clan(
                JSONNode.Parse($$"""{"id":"x","amount_users":{{members}},"max_users":50,"join_requirement":{{requirement}}}""")));

        Assert.Equal(expected, OnlyButton);
    });

    [Fact]
    public void A_member_of_another_clan_leaves_it_first_and_a_refusal_gives_the_button_back() => Play(async () =>
    {
        // Carries just the id, so the page has to load the rest.
        var other = new Clan((await ClanOf("Bob"))[0].State.Clan!.Id);
        await World.Player.Join((await ClanOf("Carol"))[0].State.Clan!);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(other));

        await Tap(Header.JoinButton);
        // Declining the question must free the button again, or the player could not try a second
        // time.
        await Tap(Texts.Cancel);
        Assert.False(Header.JoinButton.IsBusy);

        // The refusal comes after the old clan has been left, so the player ends up in none. The
        // message must name the failed joining.
        Faults.Set("/clans/clan-user/join-clan", Fault.Code(10), times: 1);
        await Tap(Header.JoinButton);
        await Tap(Texts.ClansAlertExitClanAct);
        Assert.False(State.IsUserInClan);
        Assert.True(World.Shows(Texts.ClansNotifErrorJoinClan));
        Assert.False(Header.JoinButton.IsBusy);
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));

        // The player has no clan now, so no question comes up. The server lets them in though its
        // reply is lost, and the page must notice that and close.
        Faults.Set("/clans/clan-user/join-clan", Fault.LostReply, times: 1);
        await Tap(Header.JoinButton);
        Assert.True(State.IsUserClan(other));
        Assert.True(page.IsGone);
    });

    /// <summary>
    /// Each change makes the clan refuse the player for another reason, and the button must then
    /// name that reason. The last row relies on the rule at the end of the test that allows no
    /// applicants, so a clan that takes requests has too many from the start.
    /// </summary>
    [Theory]
    [InlineData("member_count = 30", "CLANS_CLAN_FULL")]
    [InlineData("join_requirement = 11", "CLANS_CLAN_NEED_SCORE")]
    [InlineData("is_deleted = 1", "CLANS_NOCLAN_DISBANDED_T")]
    [InlineData("is_public = 0", "CLANS_CLAN_MANY_REQUESTS")]
    public void Nobody_loses_their_clan_for_one_that_takes_them_no_more(string change, string shown) => Play(async () =>
    {
        World.Player.Game.Score = 10;
        var other = new Clan((await ClanOf("Bob"))[0].State.Clan!.Id);
        var members = await ClanOf("Carol");
        await World.Player.Join(members[0].State.Clan!);
        // The same check runs for a member, who would leave, and then for a founder, who would
        // disband their clan. The second case has more to lose.
        await Try(Texts.ClansAlertExitClanAct);

        await Succeeds(World.Core.LeaveClan());
        await World.Player.Found("Stone Owls");
        await Try(Texts.ClansAlertDesClanAct);

        async Task Try(Phrase yes)
        {
            // Undoes the change of the previous round, so that the clan takes the player when the
            // question is asked.
            World.Server.Execute(
                "UPDATE clans SET member_count = 1, join_requirement = 0, is_deleted = 0, is_public = 1 WHERE id = @Id", other);
            var own = State.Clan!;
            var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(other));
            await Tap(Header.JoinButton);
            // The clan changes while the question is open. Agreeing must therefore check it again
            // before the own clan is given up.
            World.Server.Execute($"UPDATE clans SET {change} WHERE id = @Id", other);

            await Tap(yes);

            Assert.True(World.Shows(Texts.ClansNotifErrorJoinClan));
            Assert.Equal(shown, OnlyButton);
            // Asks the server again, so that the next check does not rest on what the client
            // remembered.
            await World.Player.Refresh();
            Assert.True(State.IsUserClan(own));
            // The header is looked up as a single one, so the page must be gone before the next
            // round opens another.
            page.CloseRequest();
            await Settle();
        }
    }, rules: new ClanRules { MaxApplicants = 0 });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_closes_the_page_while_they_move_arrives_in_the_new_clan_or_hears_why_not(bool isFull) => Play(async () =>
    {
        var other = new Clan((await ClanOf("Bob"))[0].State.Clan!.Id);
        await World.Player.Found("Stone Owls");
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(other));
        await Tap(Header.JoinButton);
        // Holds up the leaving, so that the clan can fill up and the page can close while the move
        // is under way.
        Faults.Set("/clans/clan-user/leave-clan", Fault.Hold(Host.Stage.DelayReal(3)));
        await Tap(Texts.ClansAlertDesClanAct);
        // Comes after the player has agreed and the leaving has begun. Were the clan full before
        // that, the player would simply stay where they are.
        if (isFull)
            World.Server.Execute("UPDATE clans SET member_count = 30 WHERE id = @Id", other);

        Host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        await Settle();
        Assert.True(page.IsGone);
        // Gives the move time to end after the page has gone.
        await Settle();

        // Exactly one of the two must hold: the player is in the new clan, or the message says
        // that it failed.
        Assert.Equal((!isFull, isFull), (State.IsUserClan(other), World.Shows(Texts.ClansNotifErrorJoinClan)));
    });

    [Fact]
    public void Who_has_agreed_to_move_stays_when_the_clan_only_takes_requests_by_now() => Play(async () =>
    {
        var other = new Clan((await ClanOf("Bob"))[0].State.Clan!.Id);
        await World.Player.Found("Stone Owls");
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(other));
        await Tap(Header.JoinButton);
        // The question speaks of joining, which is what the player agrees to.
        Assert.True(ShowsInQuestion(Texts.ClansAlertNextClan(other.Title)));
        World.Server.Execute("UPDATE clans SET is_public = 0 WHERE id = @Id", other);

        // The new look at the clan fails on all its tries, so the player has to repeat it. The
        // fault is used up by then, and the repeat sees that the clan takes only requests.
        Faults.Set("/clans/clan/view", Fault.Dead, AllTries);
        await Tap(Texts.ClansAlertDesClanAct);
        await Tap(Texts.KrgcUiRepeat);
        // The player agreed to join, not to wait as an applicant, so their own clan must still be
        // there.
        Assert.True(State.Role.IsAdministrator());
        Assert.True(World.Shows(Texts.ClansNotifErrorJoinClan));

        // The second attempt asks the right question, and agreeing to it now gives up the own
        // clan.
        await Tap(Header.JoinButton);
        Assert.True(ShowsInQuestion(Texts.ClansAlertNextRequest(other.Title)));
        await Tap(Texts.ClansAlertDesClanAct);
        Assert.True(State.IsUserClan(other));
        // An applicant already counts as belonging to the clan, but has no role in it.
        Assert.Equal(ClanRole.None, State.Role);

        // The phrase is one of the values put into a longer text, so the labels are searched by
        // their values.
        bool ShowsInQuestion(Phrase part) => World.All<Label>().Any(label => label.Text.Values.Contains(part));
    });

    [Theory]
    [InlineData(ClanRole.Administrator, ClanRole.Member, "CLANS_CM_PROMOTE CLANS_CM_KICK")]
    [InlineData(ClanRole.Administrator, ClanRole.Moderator, "CLANS_CM_DEMOTE CLANS_CM_KICK")]
    [InlineData(ClanRole.Moderator, ClanRole.Member, "CLANS_CM_KICK")]
    [InlineData(ClanRole.Moderator, ClanRole.Moderator, "")]
    public void The_menu_of_a_member_follows_both_roles(ClanRole own, ClanRole theirs, string expected) => Play(async () =>
    {
        // Only a founder is an administrator here. For the moderator rows Carol founds the clan,
        // and the player joins and is promoted.
        var founder = own.IsAdministrator() ? World.Player : await World.AddPlayer("Carol");
        var clan = await founder.Found("Stone Owls");
        var bob = await World.AddPlayer("Bob");
        await bob.Join(clan);
        if (theirs.IsModerator())
            await Succeeds(founder.Core.PromotePlayer(bob.Id));
        if (founder != World.Player)
        {
            await World.Player.Join(clan);
            await Succeeds(founder.Core.PromotePlayer(World.Player.Id));
        }

        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!));
        await Tap(page.All<UserCellController>().Single(cell => cell.User!.Id == bob.Id));

        // Proves that a menu has opened. Without this, the row that expects no further entries
        // would also pass if nothing had happened.
        Assert.True(World.Shows(Texts.ClansCmProfile));
        Assert.Equal(expected,
            string.Join(' ', new[] { Texts.ClansCmPromote, Texts.ClansCmDemote, Texts.ClansCmKick }.Where(World.Shows)));
    });

    [Fact]
    public void A_press_on_a_member_opens_no_menu_of_who_takes_their_place_meanwhile() => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls");
        foreach (var name in (string[])["Bob", "Carol"])
            await (await World.AddPlayer(name)).Join(clan);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!));
        var last = page.All<UserCellController>().Last();
        var member = last.User!;
        // A place on the screen is kept instead of the cell, because press and release must hit
        // the same spot while the list changes below it.
        var at = last.ToScreen(last.Size / 2);

        // Coming back from the profile reloads the clan page, and the new score then moves this member up.
        var profile = await Open<ProfileFragment>(open => open.ShowPlayerInfo(member.Id));
        World.Server.Execute("UPDATE members SET score = 99 WHERE player_id = @Id", new { member.Id });
        var news = new TaskCompletionSource();
        // The new list is held back until the finger is down, which puts the change between press
        // and release.
        Faults.Set("/clans/clan/view", Fault.Hold(news.Task));
        profile.CloseRequest();
        await Settle();
        Host.Stage.Input.Press(0, at);
        news.SetResult();
        await Settle();
        Host.Stage.Input.Release(0, at);
        await Settle();

        // Makes sure that the order has really changed, as otherwise the missing menu would prove
        // nothing.
        Assert.NotSame(member, page.All<UserCellController>().Last().User);
        Assert.False(World.Shows(Texts.ClansCmProfile));
    });

    [Fact]
    public void A_member_is_removed_from_their_menu_after_a_refusal_and_the_player_is_never_offline() => Play(async () =>
    {
        await (await World.AddPlayer("Bob")).Join(await World.Player.Found("Stone Owls"));
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!));

        // The first removal is refused because of a limit, which must be told in its own words and
        // not as a general error.
        Faults.Set("/clans/clan-user/kick-user", Fault.Code(9), times: 1);
        await Kick();
        Assert.True(World.Shows(Texts.ClansNotifErrorKickUserLimitReached));
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));
        // Time passes without the player doing anything. At the end theirs is the only cell left,
        // and it must still say that they are online.
        World.Skip(TimeSpan.FromMinutes(2));
        await Kick();

        Assert.True(State.IsCurrentUser(Assert.Single(page.All<UserCellController>()).User!));
        Assert.True(World.Shows(Texts.ClansOnline));

        // Goes through menu and question, and works for one other member at a time, as Single
        // fails if there are more.
        async Task Kick()
        {
            await Tap(page.All<UserCellController>().Single(cell => !State.IsCurrentUser(cell.User!)));
            await Tap(Texts.ClansCmKick);
            await Tap(Texts.ClansAlertKickUserAct);
        }
    });

    [Theory]
    [InlineData(false, "CLANS_NOTIF_ERROR_DECLINE_PLAYER")]
    [InlineData(true, "CLANS_NOTIF_ERROR_KICK_USER_LIMIT_REACHED")]
    public void Requests_are_listed_after_a_retry_and_can_be_answered_after_a_failure(bool isRefused, string told) => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls", isPublic: false);
        await (await World.AddPlayer("Bob")).Join(clan);
        // The first list cannot be read, so the page offers to repeat, and the second attempt gets
        // a real one.
        Faults.Set("/clans/clan/incoming-players", Fault.Garbage, times: 1);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));
        await Tap(Texts.KrgcUiRepeat);

        // Declining goes through the same call as removing a member. A refusal by the limit and a
        // dead connection lead to different messages.
        Faults.Set("/clans/clan-user/kick-user", isRefused ? Fault.Code(9) : Fault.Dead);
        await Tap(Texts.ClansReqDecline);
        Assert.True(World.Shows(Phrase.Of(told)));
        // The failed answer must leave the request open. Accepting uses another call, which the
        // fault does not touch.
        await Tap(Texts.ClansReqAccept);
        Assert.True(World.Shows(Texts.ClansReqAccepted));
        // The founder and Bob make two, and the count must follow without reopening the page.
        Assert.True(World.Shows($"2/{clan.Capacity}"));

        await Tap(Texts.ClansClanTabUsers);
        Assert.Equal(2, page.All<UserCellController>().Count());
    });

    [Theory]
    [InlineData("CLANS_REQ_ACCEPT", false)]
    [InlineData("CLANS_REQ_ACCEPT", true)]
    [InlineData("CLANS_REQ_DECLINE", false)]
    public void An_applicant_who_is_in_already_is_neither_promoted_nor_thrown_out(string answer, bool isReplyLost) => Play(async () =>
    {
        var carol = await World.AddPlayer("Carol");
        var bob = await World.AddPlayer("Bob");
        var clan = await carol.Found("Stone Owls", isPublic: false);
        await World.Player.Join(clan);
        // The first promotion accepts the player's request and the second makes them a moderator,
        // who may answer requests.
        await Succeeds(carol.Core.PromotePlayer(World.Player.Id));
        await Succeeds(carol.Core.PromotePlayer(World.Player.Id));
        await bob.Join(clan);
        await World.Player.Refresh();
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!, InfoType.Requests));
        // In both cases Bob becomes a member without the page knowing. If the reply is lost,
        // sending the same promotion again would raise him to moderator. Otherwise Carol has
        // accepted him already, and declining would throw him out.
        if (isReplyLost)
            Faults.Set("/clans/clan-user/promote-user", Fault.LostReply, times: 1);
        else
            await Succeeds(carol.Core.PromotePlayer(bob.Id));

        await Tap(World.All<Label>().Single(label => label.Text.Text == answer));

        // The same words appear even after declining, since they tell what has become of the
        // request.
        Assert.True(World.Shows(Texts.ClansReqAccepted));
        // Bob's own view is brought up to date, as his role is read from there.
        await bob.Refresh();
        Assert.Equal(ClanRole.Member, bob.State.Role);
    });

    [Fact]
    public void Accepting_an_applicant_who_has_just_withdrawn_says_why_it_cannot_be() => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls", isPublic: false);
        var bob = await World.AddPlayer("Bob");
        await bob.Join(clan);
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));
        // The open page still lists Bob after this.
        await Succeeds(bob.Core.LeaveClan());

        // Two taps at once must lead to one call, and the count below checks that.
        await Task.WhenAll(Tap(Texts.ClansReqAccept), Tap(Texts.ClansReqAccept));

        Assert.True(World.Shows(Texts.ClansNotifErrorRoleChanged));
        Assert.False(World.Shows(Texts.ClansReqDeclined));
        Assert.Equal(1, CountOf("clan-user/promote-user"));
    });

    [Fact]
    public void Of_two_leaders_the_slower_one_is_told_and_sees_the_new_list() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob", "Cid");
        var ann = players[0];
        var bob = players[1];
        var cid = players[2];
        await World.Player.Join(ann.State.Clan!);
        await Succeeds(ann.Core.PromotePlayer(World.Player.Id));
        await World.Player.Refresh();
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!));

        // Ann promotes Bob while the question about him is open. The player agreed to remove a
        // plain member, so the removal must be refused and the list must show the new role.
        await Kick(bob, meanwhile: ann.Core.PromotePlayer);
        Assert.True(World.Shows(Texts.ClansNotifErrorRoleChanged));
        Assert.Equal(ClanRole.Moderator, Find(bob)?.User!.Role);

        // Here Ann has removed Cid already, and the list must no longer contain him.
        await Kick(cid, meanwhile: ann.Core.KickFromClan);
        Assert.Null(Find(cid));

        async Task Kick(SamplePlayer member, Func<string, ClanRole?, Task<Reply<Null>>> meanwhile)
        {
            await Tap(Find(member)!);
            await Tap(Texts.ClansCmKick);
            // Runs between question and confirmation, which is the whole point of this helper.
            // Done earlier, the menu could already reflect the change.
            await Succeeds(meanwhile(member.Id, null));
            await Tap(Texts.ClansAlertKickUserAct);
        }

        // Gives null for someone who is not listed, and fails if someone is listed twice.
        UserCellController? Find(SamplePlayer member) =>
            page.All<UserCellController>().SingleOrDefault(cell => cell.User!.Id == member.Id);
    });

    [Theory]
    [InlineData("CLANS_REQ_ACCEPT")]
    [InlineData("CLANS_REQ_DECLINE")]
    public void Who_applies_while_the_leader_answers_another_is_listed_below_them(string answer) => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls", isPublic: false);
        var bob = await World.AddPlayer("Bob");
        await bob.Join(clan);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));
        // Cid applies after the page was loaded, so at first Bob's is the only request on it and
        // the tap below is clear.
        await (await World.AddPlayer("Cid")).Join(clan);

        await Tap(World.All<Label>().Single(label => label.Text.Text == answer));

        // The first two labels of a cell are the number and the name. Bob keeps his place after
        // the answer, and the reloaded list adds Cid below him instead of replacing him.
        Assert.Equal(["1 Bob", "2 Cid"],
            page.All<JoinRequestCell>().Select(static cell => string.Join(' ', cell.All<Label>().Take(2).Select(static it => it.Text))));
        await Tap(Texts.ClansReqAccept);
        // Answered requests stay listed, so there are still two cells.
        Assert.Equal(2, page.All<JoinRequestCell>().Count());
    });

    [Fact]
    public void Who_is_answered_while_the_list_is_on_its_way_does_not_come_back_with_it() => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls", isPublic: false);
        var answer = new TaskCompletionSource();
        foreach (var name in (string[])["Bob", "Cid"])
            await (await World.AddPlayer(name)).Join(clan);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));

        // Answering the first request loads the clan again. That reply is held back, and still
        // names the second applicant as waiting when it arrives.
        Faults.Set("/clans/clan/view", Fault.HoldReply(answer.Task), 1);
        await Tap(page.All<JoinRequestCell>().First().All<Button>().Last());
        // The second request is answered while the old list is on its way.
        await Tap(page.All<JoinRequestCell>().Last().All<Button>().Last());
        answer.SetResult();
        await Settle();

        // A third cell would mean that the late list had brought back someone who was already
        // answered.
        Assert.Equal(2, page.All<JoinRequestCell>().Count());
    });

    [Fact]
    public void An_applicant_who_was_declined_is_listed_when_they_apply_again() => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls", isPublic: false);
        var bob = await World.AddPlayer("Bob");
        await bob.Join(clan);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));
        await Tap(Texts.ClansReqDecline);
        Assert.True(World.Shows(Texts.ClansReqDeclined));

        // Bob has to learn that he was declined before he can apply again.
        await bob.Refresh();
        await bob.Join(clan);
        // The page is opened anew, and what it remembers of the earlier answer must not cover the
        // new request.
        page.CloseRequest();
        await Settle();
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan, InfoType.Requests));

        Assert.True(World.Shows(Texts.ClansReqAccept));
        Assert.False(World.Shows(Texts.ClansReqDeclined));
    });

    [Fact]
    public void An_applicant_withdraws_without_a_question() => Play(async () =>
    {
        var clan = await (await World.AddPlayer("Bob")).Found("Stone Owls", isPublic: false);
        await World.Player.Join(clan);
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan));

        // An applicant has nothing to lose yet, so a single tap suffices, unlike leaving as a
        // member.
        await Tap(Header.JoinCancelButton);

        Assert.False(World.Shows(Texts.ClansAlertExitClanT));
        Assert.False(State.IsUserInClan);
    });

    [Fact]
    public void Answers_that_come_after_the_page_has_closed_show_nothing() => Play(async () =>
    {
        await World.Player.Join((await ClanOf("Bob"))[0].State.Clan!);
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(State.Clan!));
        var late = new TaskCompletionSource();
        // The server carries out the leaving, but its reply arrives only after the page has been
        // closed and another one opened.
        Faults.Set("/clans/clan-user/leave-clan", Fault.HoldReply(late.Task), times: 1);
        await Tap(Header.ExitButton);
        await Tap(Texts.ClansAlertExitClanAct);

        page.OnBackPress();
        var tops = await Open<Clans.Screens.Tops.ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        late.SetResult();
        await Settle();

        Assert.False(State.IsUserInClan);
        // A successful leaving closes the clan page. Coming late, it must not close the page that
        // is open now.
        Assert.False(tops.IsGone);
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));
    });

    [Fact]
    public void Joining_and_leaving_that_fail_are_repeated_from_the_error() => Play(async () =>
    {
        var clan = new Clan((await ClanOf("Bob"))[0].State.Clan!.Id);
        await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan));
        // The fault lasts for all tries of one tap. The repeat offered with the error then reaches
        // the server.
        Faults.Set("/clans/clan-user/join-clan", Fault.Dead, AllTries);
        await Tap(Header.JoinButton);
        await Tap(Texts.KrgcUiRepeat);
        Assert.True(State.IsUserClan(clan));

        // Joining has closed the first page, so leaving needs a new one.
        var page = await Open<ClanInfoFragment>(open => open.ShowClanInfo(clan));
        Faults.Set("/clans/clan-user/leave-clan", Fault.Dead, AllTries);
        await Tap(Header.ExitButton);
        await Tap(Texts.ClansAlertExitClanAct);
        // A leaving that failed must not be taken for done, or there would be nothing left to
        // repeat.
        Assert.True(State.IsUserInClan);
        await Tap(Texts.KrgcUiRepeat);
        Assert.False(State.IsUserInClan);
        Assert.True(page.IsGone);
    });

    [Fact]
    public void Members_whose_profiles_did_not_come_with_the_clan_get_their_names_afterwards() => Play(async () =>
    {
        var clan = new Clan((await ClanOf("Bob", "Carol"))[0].State.Clan!.Id);

        var page = await Open<ClanInfoFragment>(open =>
        {
            // Set right before the page is asked for, so that the setup above does not use it up.
            // The first request for the profiles fails on all tries, and the names must come from
            // a later one.
            Faults.Set("/game", Fault.Dead, AllTries);
            open.ShowClanInfo(clan, InfoType.Users);
        });

        Assert.True(page.Shows("Bob"));
        Assert.True(page.Shows("Carol"));
    });
}
