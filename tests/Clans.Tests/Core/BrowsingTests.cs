/*
 * Drives the browsing side of the clans core against the running server: the caches of clans and
 * profiles, the tops, searches and timelines of a world with sample data, and the payment for an
 * invited friend. Each test hands its script to Play, which shows a playground and runs frames
 * until the script ends. Some checks compare results with the requests the server has counted, so
 * background work must be over before counting starts.
 */
using Tarrowind.Clans.Model.Tops;

namespace Tarrowind.Clans.Tests.Core;

public sealed class BrowsingTests : ClansTest
{
    [Fact]
    public void Clans_and_profiles_are_asked_for_again_only_when_they_are_stale() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var clans = World.Core.State.ClanCache;
        var profiles = World.Core.State.ProfileCache;
        var id = players[0].State.Clan!.Id;
        string[] ids = [players[0].Id, World.Player.Id, players[1].Id];
        World.Server.Requests.Clear();

        // The skips add up and the counters are not reset in between, so the rows stand at 0, 115,
        // 125 and 605 seconds. The clan goes stale between 115 and 125 seconds, the profiles only
        // between 125 and 605.
        foreach (var (seconds, clanLoads, profileLoads) in new[] { (0, 1, 1), (115, 1, 1), (10, 2, 1), (480, 3, 2) })
        {
            World.Skip(TimeSpan.FromSeconds(seconds));
            // GetClan is evaluated before the load, so this also checks that a reload fills the
            // cached object in place instead of replacing it.
            Assert.Same(clans.GetClan(id), await Succeeds(clans.LoadClanAsync(id)));
            await Succeeds(profiles.LoadPlayersAsync(ids));
            Assert.Equal(clanLoads, CountOf("clan/view"));
            Assert.Equal(profileLoads, World.Server.Requests.To("/game/player/getByIds").Count);
        }

        // An id that belongs to none of the players added here gives a profile with an empty
        // nickname, not a failure.
        Assert.Equal("", (await Succeeds(profiles.GetPlayerAsync("1"))).Nickname);
        Assert.Equal("Bob", profiles.GetCachedPlayer(players[1].Id).Nickname);
    }, AsShipped);

    [Fact]
    public void A_newcomer_finds_tops_and_talk_in_the_sample_world() => Play(
        async () =>
        {
            var core = World.Core;
            await World.Player.Found("Latecomers");
            await Pause();
            // The single fault is used up by one try, so GetTimeTop has to succeed through a
            // retry. The pause before it keeps earlier background loads from taking the fault or
            // raising the count.
            Faults.Set("/clans/clan/view", Fault.Status500, 1);
            var asked = CountOf("clan/view");
            var top = await Succeeds(core.GetTimeTop(1, TopPeriods.AllTime, null));

            // More requests than clans on the page: one has failed, and one is for the player's own clan if it isn't on the page.
            Assert.InRange(CountOf("clan/view") - asked - top.Clans.Count, 1, 2);
            Assert.All(top.Clans, static clan => Assert.True(clan is { Title: not "", TimeTopPlace: > 0 }));
            Assert.True(core.State.IsUserClan(top.UserClan));
            Assert.True(top.UserClan!.TimeTopPlace > 0);
            Assert.True(top.Clans[0].TimeTopScore > 0);
            top = await Succeeds(core.GetTimeTop(1, TopPeriods.AllTime, "fr"));
            Assert.NotEmpty(top.Clans);
            Assert.All(top.Clans, static clan => Assert.Equal("fr", clan.Country));

            var best = await Succeeds(core.GetUsersTop(1, TopPeriods.AllTime, null));
            Assert.NotEmpty(best.PlayersList);
            Assert.All(best.PlayersList, row => Assert.NotEmpty(core.State.ProfileCache.GetCachedPlayer(row.PlayerId).Nickname));
            var recommended = Assert.IsType<WorldTopResponse>(await Succeeds(core.GetRecommendedClans()));
            Assert.Equal("Latecomers", recommended.UserClan?.Title);
            Assert.All(recommended.Clans.Take(2), static clan => Assert.Equal("de", clan.Country));
            Assert.NotEmpty(recommended.countries);
            Assert.All(recommended.countries, static country => Assert.True(country is { name: not "", total: > 0 }));
            var open = await Succeeds(core.SearchClan(new ClanSearch("st", null, publicOnly: false, canJoin: true), 1));
            Assert.NotEmpty(open);
            Assert.All(open, static clan => Assert.Equal(0, clan.JoinRequirement));
            Assert.NotEmpty((await Succeeds(core.GetWorldTop(1))).Clans);
            Assert.NotEmpty((await Succeeds(core.GetNewbiesTop(1))).Clans);
            Assert.NotEmpty((await Succeeds(core.GetLocalTop(1, "de"))).Clans);
            Assert.Equal(
                "Latecomers", (await Succeeds(core.GetClanShortDataByPlayerIds([World.Player.Id])))[World.Player.Id]?.title);
            Assert.NotEmpty((await Succeeds(core.GetGlobalTimeline(1))).FeedItems);
        },
        new ClansPlayground { HasSampleWorld = true });

    [Fact]
    public void An_invited_friend_is_paid_for_once() => Play(async () =>
    {
        var ann = World.Player;
        var referrals = World.Core.Services.Referrals()!;
        await Succeeds(referrals.LoadLink(ann.Id));
        World.Server.Referrals.AddInstallation(ann.Id, "friend");
        var rewards = await Succeeds(referrals.LoadRewardInformation(ann.Id));

        // The server handles the claim but its answers are lost, so the claim fails with the
        // reward still unpaid. TakeLostInviteRewards settles it, and the next claim must be
        // refused, which leaves 1000 plus one reward, not two.
        Faults.Set("/referrals/player/take-reward-for-list", Fault.LostReply, AllTries);
        Assert.False((await ann.Core.TakeInviteReward(rewards.RewardedItems[0])).Succeeded);
        await ann.Core.TakeLostInviteRewards();
        await Fails(-1, ann.Core.TakeInviteReward(rewards.RewardedItems[0]));
        Assert.Equal(1000 + referrals.InviteReward, ann.Game.Crystals);
    });
}
