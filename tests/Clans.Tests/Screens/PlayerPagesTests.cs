/*
 * Checks what a player's own pages do when the server is slow, fails, or is asked twice. Each test
 * is a script run by Play: it prepares players through World, opens a page with Open, breaks
 * chosen requests through Faults, then taps and compares the page with the client's State or with
 * what the server recorded. A fault hits the requests made after it is set, so its place in the
 * script decides whether opening a page or tapping in it is disturbed. Tap and Escape wait for
 * things to settle, while Click on a button does not, which is how the tests make two quick
 * clicks.
 */
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.Clans.Screens.Badges;
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Invites;
using Tarrowind.Clans.Screens.Perks;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Sharing;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Input;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

/// <summary>Failures around profile, badges, perks, gifts and invitations. The gallery's scenes cover normal use.</summary>
public sealed class PlayerPagesTests : ClanPagesTest
{
    /// <summary>
    /// Runs once per page: the request is held back, the page is closed, and only then does the
    /// answer arrive. An answer that touched a closed page or reopened something would show up in
    /// the asserts at the end.
    /// </summary>
    [Theory]
    [InlineData("profile")]
    [InlineData("edit")]
    [InlineData("invites")]
    [InlineData("ask")]
    [InlineData("gifts")]
    [InlineData("perk")]
    public void An_answer_that_comes_after_its_page_has_closed_harms_nothing(string name) => Play(async () =>
    {
        var stranger = await World.AddPlayer("Woolly");
        await World.Player.Found("Stone Owls");

        // Spheres count only once the game server knows of the membership.
        await World.Player.Refresh();
        await Settle();
        await World.Player.Earn(10, spheres: 100);
        // The held requests wait for this task, so the script decides when the server answers.
        var answer = new TaskCompletionSource();
        // Pages that ask while they open are held from the start. The others open undisturbed, and
        // only the request sent by their button is held. "profile" and "edit" both use "/game", so
        // for them this order is the whole difference.
        var page = await (name switch
        {
            "profile" => OpenHeld("/game", open => open.ShowPlayerInfo(stranger.Id)),
            "invites" => OpenHeld("/referrals", static open => open.ShowInvites()),
            "gifts" => OpenHeld("/clans/clan-user/check-resource", static open => open.ShowResourceTake()),
            "edit" => TapHeld<PriceButton>("/game", static open => open.ShowPlayerEdit()),
            "ask" => TapHeld<GameResourceItem>("/clans/clan-user/request-resource", static open => open.ShowResourceRequests()),
            _ => TapHeld<PriceButton>("/clans/clan/spend-perk", static open => open.ShowCurrentUserClanUpgrades()),
        });
        // Without a request really waiting, the rest would pass without testing a late answer.
        Assert.True(Faults.Held > 0);

        await Escape();
        Assert.True(page.IsGone);
        answer.SetResult();
        await Settle();

        // No page may be left or come back, yet the window of the clans itself stays open.
        Assert.Empty(World.All<Fragment>());
        Assert.True(World.Core.IsClansShowed);

        // Sets the fault before opening, so that the page's first request already waits.
        Task<Fragment> OpenHeld(string path, Action<ClanOpeners> show)
        {
            Faults.Set(path, Fault.Hold(answer.Task));
            return Open<Fragment>(show);
        }

        // Opens the page with a working server and sets the fault only before the tap. T is the
        // kind of widget whose first instance sends the request.
        async Task<Fragment> TapHeld<T>(string path, Action<ClanOpeners> show) where T : Engine.Interface.Widget
        {
            var opened = await Open<Fragment>(show);
            // Only the edit page has this form. It needs another name, because its button is
            // inactive while nothing has changed; on the other pages the assignment is skipped.
            opened.All<PlayerForm>().FirstOrDefault()?.Nickname = "Alicia";
            await Settle();
            Faults.Set(path, Fault.Hold(answer.Task));
            await Tap(opened.All<T>().First());
            return opened;
        }
    });

    [Fact]
    public void Only_the_players_own_profile_has_a_place_for_a_badge_that_is_not_worn() => Play(async () =>
    {
        var stranger = await World.AddPlayer("Woolly");
        Assert.False(HasEmptyPlace(await Open<ProfileFragment>(open => open.ShowPlayerInfo(stranger.Id))));
        // Closes the stranger's profile, so that the player's own one opens on a clear window.
        await Escape();

        var own = await Open<ProfileFragment>(open => open.ShowPlayerInfo(World.Player.Id));
        Assert.True(HasEmptyPlace(own));
        World.Player.Game.SubscriptionId = "sample";
        State.PlayerBadgesStorage!.SetActiveBadge(CoreBadges.TotalMessagesKey, 1);
        // This is the page opened before the badge was put on, read again without a pause, so the
        // plate has to follow the storage at once.
        Assert.False(HasEmptyPlace(own));

        // The empty place is recognised by its medallion picture. Single also makes the test fail
        // if the profile has no plate or more than one.
        static bool HasEmptyPlace(ProfileFragment page) =>
            page.All<ClothPlate>().Single().All<Picture>().Any(static it => it.Sprite == Sprites.Icons.Medallion);
    });

    [Fact]
    public void The_profile_form_charges_only_for_a_change_and_keeps_what_was_typed() => Play(async () =>
    {
        // The form is never told of this country, and the asserts after saving check that a new
        // name leaves it alone.
        World.Player.Game.Player.Country = "ar";
        var page = await Open<ProfileEditFragment>(static open => open.ShowPlayerEdit());
        var form = page.All<PlayerForm>().Single();
        var submit = page.All<ProfileCompleteEditSubmitControl>().Single();
        (string, bool)[] names = [("Alicia", true), ("Alice", false), ("Alice ", false), ("Al", false), ("Bob", true)];
        // The present name is "Alice", so "Alice " with a space at the end counts as no change.
        // "Al" is too short with two letters and "Bob" is long enough with three. "Bob" has to
        // come last, as the saving below uses what the loop leaves in the form.
        foreach (var (typed, canSave) in names)
        {
            form.Nickname = typed;
            Assert.Equal(canSave, submit.ButtonActive);
        }

        // One failure only: the page must outlive both the refused request and the Escape after
        // it, with "Bob" still typed and "Alice" still the name in the state.
        Faults.Set("/game", Fault.Status500, 1);
        await Tap(submit.SubmitButton);
        await Escape();
        Assert.Equal(("Bob", "Alice", false), (form.Nickname, State.Game.Nickname, page.IsGone));

        // Two clicks with no pause between them must lead to a single purchase.
        submit.SubmitButton.Click();
        submit.SubmitButton.Click();
        await Settle();
        Assert.Equal(("Bob", "ar"), (State.Game.Nickname, State.Game.Country));
        Assert.Equal((1, true), (World.Player.Game.Purchases.Count, page.IsGone));
    });

    [Fact]
    public void A_member_sees_the_perks_but_cannot_spend_and_Escape_closes_only_the_sheet() => Play(async () =>
    {
        var founder = (await ClanOf("Marigold"))[0];
        await founder.Earn(10, spheres: 300);
        // The founder raises one perk before the player joins, so the member has a level to see:
        // the second of three cells shows 1.
        await Succeeds(founder.Core.LevelUpPerk(1));
        await World.Player.Join(founder.State.Clan!);
        var page = await Open<ClanInfoFragment>(static open => open.ShowCurrentUserClanUpgrades());

        Assert.Equal([0, 1, 0], page.All<PerkFullController>().Select(static cell => cell.GamePerk.level));
        // A price button is what spends spheres, so its absence means that a member is offered no
        // way to do it.
        Assert.Empty(page.All<PriceButton>());
        Assert.False(World.Shows(Texts.ClansPerksReset));

        await Tap(page.All<PerkFullController>().Last());
        Assert.Single(page.All<PerksScreenController>());
        await Escape();
        Assert.Empty(page.All<PerksScreenController>());
        Assert.False(page.IsGone);
    });

    [Fact]
    public void A_double_click_raises_a_perk_by_one_level() => Play(async () =>
    {
        await World.Player.Found("Stone Owls");
        await World.Player.Refresh();
        await Settle();
        // Enough for two levels, as the last assert shows. The second click is therefore not
        // refused for want of spheres.
        await World.Player.Earn(10, spheres: 300);
        var page = await Open<ClanInfoFragment>(static open => open.ShowCurrentUserClanUpgrades());
        var button = page.All<PriceButton>().First();

        button.Click();
        // The second click comes 0.3 seconds after the first and must be ignored. The tap after
        // settling counts again and leads to level 2.
        await Pause(0.3f);
        button.Click();
        await Settle();
        Assert.Equal(1, State.PerksStorage!.State.PerkOf(page.All<PerkFullController>().First().PerkData.Id).level);
        await Tap(button);
        Assert.Equal(2, State.PerksStorage!.State.PerkOf(page.All<PerkFullController>().First().PerkData.Id).level);
    });

    [Fact]
    public void A_subscription_that_ends_closes_the_tab_for_buying() => Play(async () =>
    {
        World.Player.Game.SubscriptionId = "sample";
        var page = await Open<PlayerBadgesFragment>(static open => open.ShowPlayerBadges());
        await Tap(Texts.ClansBadgesTabBuy);
        Assert.NotEmpty(page.All<BuyBadgeController>());

        // The subscription ends while the tab is open. The page is not opened anew, so it has to
        // notice by itself.
        World.Player.Game.SubscriptionId = null;
        await Settle();
        Assert.Empty(page.All<BuyBadgeController>());
        Assert.True(World.Shows(Texts.ClansBadgesProD));
    });

    [Fact]
    public void Sharing_copies_the_tag_or_the_link() => Play(async () =>
    {
        var clan = await World.Player.Found("Stone Owls");
        await Open<InvitesFragment>(static open => open.ShowInvites());

        Assert.True(World.Shows(Texts.ClansInvAlone));
        // Trimming and adding the "#" gives exactly one, whether or not the tag already has it.
        Assert.False(World.Shows(Texts.ClansClanSearchHelp("#" + clan.Tag.TrimStart('#'))));
        await Tap(Texts.ClansInvCode);
        Assert.EndsWith("#" + clan.Tag.TrimStart('#'), Host.Clipboard);
        await Tap(Texts.ClansInvLink);
        // The space before the address checks that the link stands apart from the words in front
        // of it.
        Assert.Contains($" {World.Server.Address}/referrals/", Host.Clipboard);
    });

    [Fact]
    public void The_mute_switch_goes_back_after_a_failure_without_asking_again() => Play(async () =>
    {
        await World.Player.Found("Stone Owls");
        await Succeeds(World.Core.SwitchPushes(enabled: true));
        var page = await Open<ProfileFragment>(open => open.ShowPlayerInfo(World.Player.Id, clan: State.Clan));
        var mute = page.All<Switch>().Single();
        // Turning the pushes on has already used this request, so the test compares with the count
        // so far instead of with 1.
        var before = CountOf("clan-user/accept-pushes");
        // The switch mutes, so it is the reverse of the setting: with pushes enabled it shows
        // "off".
        Assert.True(mute.Shows(Texts.SwitchOff));

        Faults.Set("/clans/clan-user/accept-pushes", Fault.Status500, 1);
        await Tap(mute);
        // Exactly one more request means that the failure was not followed by a silent second try.
        // The single fault is now used up, so the next tap succeeds.
        Assert.Equal((true, before + 1), (mute.Shows(Texts.SwitchOff), CountOf("clan-user/accept-pushes")));

        await Tap(mute);
        await World.Player.Refresh();
        Assert.Equal((true, false), (mute.Shows(Texts.SwitchOn), State.User!.PushesEnabled));
    }, hasMuteSwitch: true);

    [Fact]
    public void The_support_page_leads_to_a_mail_that_names_the_player_and_to_the_community() => Play(async () =>
    {
        var page = await Open<SupportFragment>(static open => open.ShowSupport());

        // The last two tiles are fixed in a list before the first tap. Their order matters below:
        // the mail is opened first and the community second.
        foreach (var tile in page.All<StatTile>().TakeLast(2).ToList())
            await Tap(tile.All<RoundButton>().Single());

        Assert.Equal(["mailto", "http"], Host.Opened.Select(static link => link.Scheme));
        // A "#" is escaped inside the query of a link, so the query is unescaped before looking
        // for the player's number.
        Assert.Contains($"#{World.Player.Id}", Uri.UnescapeDataString(Host.Opened[0].Query));
        Assert.EndsWith("/pages/community", Host.Opened[1].AbsoluteUri);
    });

    private Task Escape()
    {
        Host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        return Settle();
    }
}
