/*
 * Tests the clan battle from its countdown to the taking of rewards, together with the card that
 * shows it. Clans need three members to be drawn, so most tests found such clans, move the shared
 * clock relative to NextBattleTime or EndDate, and then let Pause or SynchronizeBattle bring the
 * local state up to date. DetectNewState is asked for the card's state at a chosen moment, without
 * drawing a card. Server faults are used to check lost and late replies.
 */
using static Tarrowind.Clans.Screens.Events.BattleEventCard;

namespace Tarrowind.Clans.Tests.Modules;

public sealed class BattleTests : ClansTest
{
    [Fact]
    public void A_battle_runs_from_its_countdown_to_rewards_that_are_given_once() => Play(async () =>
    {
        var owls = await ClanOf("Ann", "Bob", "Cid");
        var cats = await ClanOf("Dan", "Eve", "Fay");
        var bob = owls[1];
        var events = bob.State.EventsCore!;
        Assert.Null(events.GetEventWithCard());

        // One hour before the start the card exists; the two hours skipped below then lead one
        // hour into the battle.
        World.Skip(TimeSpan.FromSeconds(events.BattleEvent.NextBattleTime - World.Now - 3600));
        Assert.NotNull(events.GetEventWithCard());
        World.Skip(TimeSpan.FromHours(2));
        await Task.WhenAll(cats[0].Earn(9), bob.Earn(5), owls[0].Earn(2));
        await Pause();
        await events.BattleEvent.SynchronizeBattle(force: true);
        // Dan's 9 stands against Bob's 5 plus Ann's 2, the higher score first.
        Assert.Equal([9, 7], events.BattleEvent.Battle!.ClansData.Select(static clan => clan.Score));

        // While the battle is running, claims must hand out nothing.
        events.BattleEvent.TakeBattleReward();
        await events.BattleEvent.TakeTopReward();
        Assert.Empty(bob.Game.Prizes);

        World.Skip(TimeSpan.FromDays(1));
        await Pause();
        // The replies to the claims get lost on all tries, and the claims are repeated, two of
        // them even at the same time. Each prize must still be given exactly once.
        Faults.Set("/clans/clan-user/grab-battle-reward", Fault.LostReply, AllTries);
        for (var attempt = 0; attempt < 3; attempt++)
        {
            events.BattleEvent.TakeBattleReward();
            await Task.WhenAll(events.BattleEvent.TakeTopReward(), events.BattleEvent.TakeTopReward());
        }

        // The Owls come second with 7 against 9, and Bob's 5 is second to Dan's 9 among the
        // players.
        Assert.Equal(["clan 2", "top 2"], bob.Game.Prizes);
        Assert.Contains("badge player_events_enter 1", bob.Told);
        Assert.True(events.BattleEvent.CanWeSendAnalytics());
        // Marks the result as reported. The mark must outlast the restart, or the same battle
        // would be reported again.
        events.BattleEvent.ReplaceLastTopPositionIdInAnalytics();
        bob.Core.Services.Save();
        bob = await World.Restart(bob);
        await Pause();
        Assert.True(bob.State.EventsCore!.BattleEvent.Battle!.FinalBattleDataWasLoaded);
        Assert.False(bob.State.EventsCore!.BattleEvent.CanWeSendAnalytics());
        Assert.Null(bob.State.EventsCore!.GetEventWithCard());
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_rewards_of_this_server_count_as_taken(bool isThisServer) => Play(() =>
    {
        var battle = World.Core.State.EventsCore!.BattleEvent;
        // The save names the player it belongs to. If that is somebody else, the reward ids in it
        // must not count for the present player.
        battle.FromJson(JSONNode.Of(("rwrd_id", $"{new PLong(24)}"), ("plr", isThisServer ? World.Player.Id : "somebody else")));

        battle.UpdateBattleData(1, -1, haveBattle: false);

        Assert.Equal(isThisServer, battle.IsBattleRewardTaken(1));
        return Task.CompletedTask;
    });

    [Fact]
    public void The_card_of_a_battle_follows_the_clock_and_the_rewards() => Play(async () =>
    {
        var battle = (await ClanOf("Ann", "Bob", "Cid"))[1].State.EventsCore!.BattleEvent;
        var start = battle.NextBattleTime;
        // The three states are for one second before, exactly at and one second after the start,
        // so the boundary second still belongs to the countdown. The end of the battle below
        // follows the same rule.
        Assert.Equal([CardState.CountDown, CardState.CountDown, CardState.WaitBattle], StatesAround(start));

        World.Skip(TimeSpan.FromSeconds(start - World.Now + 60));
        await Pause();
        var end = battle.Battle!.EndDate;
        Assert.Equal([CardState.InBattle, CardState.InBattle, CardState.EndingBattle], StatesAround(end));
        // A battle whose successor should already have begun is out of date, and the card closes.
        Assert.Equal(CardState.Close, DetectNewState(battle, battle.NextBattleTime + 1));

        World.Skip(TimeSpan.FromSeconds(end - World.Now + 60));
        await battle.SynchronizeBattle(force: true);
        await Pause();
        Assert.Equal(CardState.EndBattle, DetectNewState(battle, World.Now));
        // The end card stays until both rewards are taken; then the countdown to the next battle
        // replaces it.
        await battle.TakeTopReward();
        battle.TakeBattleReward();
        Assert.Equal(CardState.CountDown, DetectNewState(battle, World.Now));

        IEnumerable<CardState> StatesAround(long time) => [.. new[] { -1, 0, 1 }.Select(by => DetectNewState(battle, time + by))];
    });

    [Fact]
    public void Only_a_clan_that_can_be_drawn_is_promised_a_battle() => Play(async () =>
    {
        var bob = (await ClanOf("Ann", "Bob"))[1];
        var cid = await World.AddPlayer("Cid");
        var battle = bob.State.EventsCore!.BattleEvent;
        // With two members there is no next battle, which is expressed as -1. The third member
        // changes that once Bob's state is refreshed.
        Assert.Equal(-1, battle.NextBattleTime);

        await cid.Join(bob.State.Clan!);
        await bob.Refresh();
        Assert.True(battle.NextBattleTime > World.Now);

        // The clan still sees the result of the battle in which it became too small.
        World.Skip(TimeSpan.FromSeconds(battle.NextBattleTime - World.Now + 60));
        await Succeeds(cid.Core.LeaveClan());
        World.Skip(TimeSpan.FromDays(2));
        await bob.Refresh();
        await Pause();
        Assert.Equal((-1, CardState.EndBattle), (battle.NextBattleTime, DetectNewState(battle, World.Now)));
    });

    [Fact]
    public void A_player_who_leaves_while_the_standings_are_on_their_way_has_no_battle() => Play(async () =>
    {
        var bob = (await ClanOf("Ann", "Bob", "Cid"))[1];
        var battle = bob.State.EventsCore!.BattleEvent;
        var late = new TaskCompletionSource();
        World.Skip(TimeSpan.FromSeconds(battle.NextBattleTime - World.Now + 60));
        await Pause();
        Assert.NotNull(battle.Battle);

        Faults.Set("/clans/clan-user/battle-top-users", Fault.HoldReply(late.Task), 1);
        // Started without awaiting it. The pause lets it reach the request whose reply is held, so
        // that Bob leaves while the standings are still on their way.
        var synchronizing = battle.SynchronizeBattle(force: true);
        await Pause();
        await Succeeds(bob.Core.LeaveClan());
        late.SetResult();
        await synchronizing;

        // The late standings must not bring back a battle, a top list or a running event for a
        // player without a clan.
        Assert.Equal((null, 0, false), (battle.Battle, battle.LeaderTop.Count, battle.EventInProccess));
    });
}
