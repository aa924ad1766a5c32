/*
 * Keeps the battle page in step with its event and claims the battle's rewards. On the first frame
 * it subscribes to finished reloads, fills the rankings from what is already known and, if there
 * is a battle, asks for fresh data. Each finished reload rebuilds both rankings, and clans and
 * profiles that load afterwards refresh the rows. Loads can outlast the page, so it checks IsGone
 * before updating itself after one.
 */
using Tarrowind.Clans.Events.ClanBattle;
using Tarrowind.Clans.Screens.Tops;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>The battle's rankings of clans and players, its countdown and, once it is over, its rewards.</summary>
public sealed partial class BattleEventFragment : ClanFragment
{
    private readonly BattleEvent battleEvent;
    /// <summary>
    /// In the order of the standings: a row's index is its position less one, which OnClanLoaded
    /// and OnTick rely on.
    /// </summary>
    private List<TopRow<Clan>> clans = [];
    private List<TopRow<IPlayerProfile>> players = [];
    private bool isSettled;

    public override ClanFragmentKind Kind => ClanFragmentKind.BattleEvent;

    /// <summary>
    /// Worked out from the event and the clock at each call, so TakeRewards can use it after a
    /// claim to see whether anything is left.
    /// </summary>
    private bool HasRewardToTake => BattleEventCard.DetectNewState(battleEvent, Core.Now) == BattleEventCard.CardState.EndBattle;

    public async Task OpenPlayerFragment(string playerId)
    {
        if (battleEvent.LeaderTop.FirstOrDefault(best => best.Id == playerId) is not { } user)
            return;

        ShowLoader(default);
        var reply = await State.ClanCache.LoadClanAsync(user.ClanId);
        if (IsGone)
            return;

        HideLoader();
        if (!Context.Failed(nameof(OpenPlayerFragment), reply, Texts.ClansNotifErrorNetworkConnection))
            Context.Open.ShowPlayerInfo(user.Id, user, reply.Value);
    }

    protected override void OnFirstFrame()
    {
        // Subscribed before the reload starts, so that its end can't be missed.
        battleEvent.OnSynchronizeFinished += OnEventSynchronized;
        LoadingRatingData();
        if (battleEvent.Battle != null)
            Load(nameof(Synchronize), Synchronize, static _ => { }).Forget();
    }

    /// <summary>
    /// Without this, the event would keep a reference to the page and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => battleEvent.OnSynchronizeFinished -= OnEventSynchronized;

    private async Task<Reply<Null>> Synchronize()
    {
        await battleEvent.SynchronizeBattle(force: true);
        // The outcome is read from the event after the wait and turned into the reply that Load
        // expects.
        return battleEvent.IsSynchronizeSuccess ? Null.Value : Failure.Unknown;
    }

    /// <summary>Called after every reload of the battle. The landing page's card reloads it about every two minutes.</summary>
    private void OnEventSynchronized()
    {
        if (IsGone)
            return;

        // Runs after a failed reload too, so the rankings show whatever battle the event holds.
        // Hiding the error and settling the battle need a success.
        LoadingRatingData();
        if (!battleEvent.IsSynchronizeSuccess)
            return;

        HideError();
        TakeEmptyRewards();
    }

    private void LoadingRatingData()
    {
        // Until a clan has been loaded, its row shows the cached record.
        clans =
            [.. (battleEvent.Battle?.ClansData ?? []).Select((data, i) => RowOf(i + 1, State.ClanCache.GetClan(data.id), data))];
        Fill(clansList, clans);
        // Must come after the new rows are in place. The player's own clan needs no loading, so
        // OnClanLoaded can run for it before this call returns.
        BattleRating.LoadClans(this, Context, battleEvent, OnClanLoaded);
        LoadPlayers().Forget();
        rules.Active = clans.Count == 0;
        OnTick();
    }

    private TopRow<Clan> RowOf(int position, Clan clan, BattleClanData data) =>
        new(clan, position, data.Score, State.IsUserClan(data.id));

    private void OnClanLoaded(int position, Clan clan, BattleClanData data)
    {
        // LoadClans drops answers for standings that have been replaced, so the position fits the
        // rows built from the current ones.
        clans[position - 1] = RowOf(position, clan, data);
        if (State.IsUserClan(clan))
            clansList.NameOwnRow(clan.Icon, clan.Title, position);
        clansList.List.Refresh();
    }

    private async Task LoadPlayers()
    {
        var top = battleEvent.LeaderTop;
        var profiles = State.ProfileCache;
        players = [.. top.Select((user, i) => new TopRow<IPlayerProfile>(
            profiles.GetCachedPlayer(user.Id), i + 1, user.BattleScore, State.IsCurrentUser(user)))];
        Fill(playersList, players);
        playersList.NameOwnRow(profiles.LocalPlayer.Icon, PlayerName.Of(profiles.LocalPlayer), battleEvent.TakeRewardPosition());
        // The failure is checked before IsGone, so it is reported even if the page has been closed
        // meanwhile.
        if (!Context.Failed(nameof(LoadPlayers), await profiles.LoadPlayersAsync(top)) && !IsGone)
            playersList.List.Refresh();
    }

    private static void Fill<T>(RankingList list, List<TopRow<T>> rows)
    {
        list.List.Count = rows.Count;
        list.List.Refresh();
        // The index is -1 if none of the rows is the player's own.
        list.SetOwnRow(rows.FindIndex(static row => row.IsOwn));
    }

    private void OnTick()
    {
        var (words, until) = BattleWords.Of(battleEvent, Context);
        // FindIndex gives -1 for a clan that isn't in the standings, which makes the place 0 and
        // keeps the status words. Index 2 makes it 3.
        var place = clans.FindIndex(static row => row.IsOwn) + 1;
        var isOver = battleEvent.Battle is { FinalBattleDataWasLoaded: true };
        caption.Text = isOver && place > 0 && !battleEvent.IsNextBattleNear ? Texts.ClansBattlePlace(place) : words;
        clockPlate.Active = until != null;
        clock.Text = DateUtils.BuildHHMMSS((until ?? 0) - Core.Now);
        // During a claim, HasRewardToTake may already have turned false. IsBusy keeps the button
        // visible until the claim has ended.
        rewardButton.Active = Context.Configuration.HasBattlePrizes && (HasRewardToTake || rewardButton.IsBusy);
    }

    /// <summary>
    /// In games without prizes, settles the battle when the player sees its result, as there is no button to take a reward. The
    /// battle then counts for badges, and its card leaves the landing page.
    /// </summary>
    private void TakeEmptyRewards()
    {
        if (Context.Configuration.HasBattlePrizes || !HasRewardToTake || isSettled)
            return;

        // Only once: even a failed claim raises OnSynchronizeFinished, which leads here again.
        isSettled = true;
        battleEvent.TakeTopReward().Forget();
        battleEvent.TakeBattleReward();
    }

    private async Task TakeRewards()
    {
        rewardButton.IsBusy = true;
        await battleEvent.TakeTopReward();
        battleEvent.TakeBattleReward();
        if (IsGone)
            return;

        // Success is judged by whether a reward is still left to take. OnTick is passed to EndBusy
        // so that the button's visibility is worked out again.
        var isTaken = !HasRewardToTake;
        rewardButton.EndBusy(isTaken, OnTick);
        if (!isTaken)
        {
            Context.Warn(Texts.ClansNotifErrorTakeInviteReward);
            return;
        }

        Stage.Sound.Play(Sounds.Reward);
        sparkles.Play();
    }
}
