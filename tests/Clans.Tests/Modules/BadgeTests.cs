/*
 * Tests the badges of players and clans, from progress through announcement to report, purchase
 * and wearing. Most tests play in the sample world: they change progress, clock, crystals or
 * subscription, wait with Pause for the periodic work, and compare bob.Told, the list of what the
 * player was told. Restarting Bob gives a new player object with its own empty list, so what it
 * holds afterwards was announced after the restart. The last test needs no world and reads badge
 * levels straight from JSON.
 */
using Tarrowind.Clans.Model.Badges;
using Tarrowind.Clans.Model.Badges.UserBadges;

namespace Tarrowind.Clans.Tests.Modules;

public sealed class BadgeTests : ClansTest
{
    [Fact]
    public void A_badge_is_announced_once_shown_to_the_clan_and_still_there_after_a_restart() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var bob = players[1];
        // Eleven messages reach level 1 and leave the progress at 11, so level and progress are
        // checked as separate values. The level is announced once although messages may follow it.
        for (var i = 0; i < 11; i++)
            await bob.Say("Hi");
        await Pause();
        Assert.Equal(["badge player_total_messages 1"], bob.Told);
        Assert.Contains((await Succeeds(players[0].Core.GetTimeline(1))).FeedItems, item =>
            item is ClanChatFeedItem { info: { badgeId: CoreBadges.TotalMessagesKey, badgeLevel: 1 } }
                && item.playerId == bob.Id);

        // Eight days bring the life time badge to level 2, told in one announcement. The message
        // badge must not be told again, as its level was already known before the restart.
        World.Skip(TimeSpan.FromDays(8));
        bob = await World.Restart(bob);
        await Pause();
        Assert.Equal(["badge player_life_time 2"], bob.Told);
        Assert.True(
            bob.State.PlayerBadgesStorage!.FindBadgeById(CoreBadges.TotalMessagesKey) is { Level: 1, CurrentProgressValue: 11 });
        Assert.Empty((await World.Restart(bob)).Told);
    });

    /// <summary>
    /// The server is set to refuse twice. Code 5 keeps the report waiting, so there are three in
    /// all: two refused and one taken. Code 99 drops it at once, so there is just one.
    /// </summary>
    [Theory]
    [InlineData(5, 3)]
    [InlineData(99, 1)]
    public void A_report_that_failed_is_repeated_until_the_server_takes_or_drops_it(int code, int reports) => Play(async () =>
    {
        var bob = await World.AddPlayer("Bob");
        Faults.Set("/clans/clan-user/send-badge", Fault.Code(code), 2);
        // As a delta the 100 is added to the progress, which is enough to cause a report.
        bob.State.PlayerBadgesStorage!.UpdateBadgeProgress(CoreBadges.TotalMessagesKey, 100, isDeltaProgress: true);
        await Pause(61);
        // Saved before the restart so that a report still waiting is carried over to the new
        // start.
        bob.Core.Services.Save();
        await World.Restart(bob);
        await Pause(61);

        Assert.Equal(reports, CountOf("clan-user/send-badge"));
    });

    [Fact]
    public void The_game_reports_totals_of_events_and_gains_of_spheres_which_count_only_in_a_clan() => Play(async () =>
    {
        var ann = (await ClanOf("Ann"))[0];
        var bob = await World.AddPlayer("Bob");
        var badges = bob.State.PlayerBadgesStorage!;

        // The same figures are reported twice, before and after joining. Event totals replace each
        // other and stay 2 and 1, while spheres are gains: the first 4 came outside a clan and is
        // lost, so 4 remains and not 8.
        for (var report = 0; report < 2; report++)
        {
            badges.EventsBadges!.UpdateEventsEnterProgress(2);
            badges.EventsBadges.UpdateEventTopProgress(1);
            bob.State.PerksStorage!.SpheresGain(4);
            // Bob joins at the end of the first round, which makes the second round the one played
            // as a member.
            await (report == 0 ? bob.Join(ann.State.Clan!) : Pause());
        }

        Assert.Equal((2, 1), (Progress(EventsAdditionalBadges.EventsEnterKey), Progress(EventsAdditionalBadges.EventsTopKey)));
        Assert.Equal(4, Progress(PerksAdditionalBadges.PerksXpGainKey));

        double Progress(string id) => badges.FindBadgeById(id)!.CurrentProgressValue;
    });

    [Fact]
    public void A_game_can_hold_back_the_checks_until_it_is_ready() => Play(async () =>
    {
        var bob = await World.AddPlayer("Bob");
        World.Skip(TimeSpan.FromDays(8));
        // A second storage beside Bob's own, created with its check blocked and writing to the
        // same list.
        var badges = new PlayerBadgesStorage(bob.Core, new(JSONNode.Of(("start_with_blocked_check", true))), bob.Told);

        badges.OnGameConnected();
        Assert.Empty(bob.Told);
        // Unblocking runs the held check at once, as there is no pause before the result is
        // compared.
        badges.UnblockPeriodicCheck();
        Assert.Equal(["badge player_life_time 2"], bob.Told);
    });

    [Fact]
    public void Badges_are_bought_level_by_level_and_worn_only_by_subscribers() => Play(async () =>
    {
        const string Shield = "player_buy_shield";
        var bob = await World.AddPlayer("Bob");
        var badges = bob.State.PlayerBadgesStorage!;
        bob.Game.Crystals = 200;
        await Succeeds(badges.BuyBadge(Shield));
        // The second purchase raises the same badge to level 2. Both together cost 150 of the 200
        // crystals, and the two refused purchases after them take nothing.
        await Succeeds(badges.BuyBadge(Shield));
        await Fails(-1, badges.BuyBadge(Shield));
        await Fails(3, badges.BuyBadge("unheard of"));
        Assert.Equal((50, 2), (bob.Game.Crystals, badges.FindBadgeById(Shield)!.Level));
        Assert.Equal(Texts.ClansPlayerBadgesBuyError.Text, bob.Told[^1]);

        // Without a subscription the call has no effect and raises no error.
        badges.SetActiveBadge(Shield, 2);
        Assert.Null(bob.Game.ActiveBadge?.Id);
        bob.Game.SubscriptionId = "gold";
        // The check has to see the subscription before the shield can be worn; it also grants the
        // subscription badge at level 1.
        badges.ActivateSubscriptionCheck();
        badges.SetActiveBadge(Shield, 2);
        Assert.Equal(
            (Shield, 1), (bob.Game.ActiveBadge?.Id, badges.FindBadgeById(StoreAdditionalBadges.SubscriptionBadgeKey)?.Level));

        bob.Game.SubscriptionId = null;
        // No check is called here. Within little more than a second the storage itself must notice
        // the lapse, take the shield off and remove the subscription badge.
        await Pause(1.1f);
        Assert.Equal((null, null), (bob.Game.ActiveBadge?.Id, badges.FindBadgeById(StoreAdditionalBadges.SubscriptionBadgeKey)));
    });

    [Fact]
    public void A_clans_badge_is_news_only_if_it_came_after_the_player_and_waits_for_the_window() => Play(async () =>
    {
        var ann = (await ClanOf("Ann"))[0];
        // Earned before Bob joins, so he finds the score badge in the list but is not told of it.
        await ann.Earn(150);
        var bob = await World.AddPlayer("Bob");
        bob.Core.Show();
        await bob.Join(ann.State.Clan!);
        Assert.Contains(bob.State.ClanBadgesStorage!.BadgeList, static badge => badge.Id == "clan_score");
        Assert.Empty(bob.Told);

        // Saves the badges as Bob knows them, so that the level gained while he is away stands out
        // as new after the restart.
        bob.Core.Services.Save();
        await ann.Earn(1000);
        bob = await World.Restart(bob);
        await Pause();
        Assert.Empty(bob.Told);
        // The news was held back while the window was closed and comes after it is shown and the
        // state refreshed.
        bob.Core.Show();
        await bob.Refresh();
        Assert.Equal(["clan badge clan_score 2"], bob.Told);
    });

    [Fact]
    public void The_parameters_change_value_and_price_of_a_level_but_neither_its_picture_nor_the_highest_level()
    {
        var written = new BadgeConfigData(JSONNode.Parse("""{"id":"owl","levels":[{"icon":"owl-1","upgrade_value":5}]}"""));
        var badge = written.AsGameBadge;

        // The names are level indexes counted from zero. "0" overrides value and price, "1" adds a
        // value beyond the written level, and "-1" and "top" name no usable level and must do no
        // harm.
        badge.FromJson(JSONNode.Parse("""{"0":{"upgrade_value":7,"price":30},"1":{"upgrade_value":9},"-1":{},"top":{}}"""));

        Assert.Equal((7, 30, 9), (badge.GetUpgradeValue(0), badge.GetPrice(0), badge.GetUpgradeValue(1)));
        // The badge in play keeps its highest level of 1 even though level index 1 now has a
        // value, while the written data it came from reports 2.
        Assert.Equal((true, 1, 2), (written.LevelData[0].LargeIcon != null, badge.MaxLevel, written.MaxLevel));
    }
}
