using R3;
using Tarrowind.Clans.Events;
using Tarrowind.Clans.Events.ClanBattle;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>Follows the stages of the battle by the clock, and reloads its data at each new stage.</summary>
public abstract class BattleEventCard : EventCard
{
    /// <summary>Ticks, a second each, between attempts to reload the battle.</summary>
    private const int SynchronizePeriod = 30;

    private int synchronizeTimer = SynchronizePeriod;

    protected BattleEventCard(ClansContext context, EventCardsContainer cardsContainer) : base(context, cardsContainer)
    {
        var battleEvent = BattleEvent = context.State.EventsCore!.BattleEvent;
        battleEvent.OnSynchronizeFinished += OnEventSynchronized;
        Own(Disposable.Create(() => battleEvent.OnSynchronizeFinished -= OnEventSynchronized));
        AddComponent(new Ticker(OnTick));
    }

    public enum CardState
    {
        Undefined = 0,
        CountDown = 1,

        /// <summary>The starting time has passed, but the clan isn't in a battle yet.</summary>
        WaitBattle = 2,
        InBattle = 3,

        /// <summary>The battle is over, but the final standings aren't known yet.</summary>
        EndingBattle = 4,

        /// <summary>The battle is over, but its reward hasn't been taken yet.</summary>
        EndBattle = 5,
        Close = 6,
    }

    public CardState BattleState { get; private set; }

    protected BattleEvent BattleEvent { get; }

    public static CardState DetectNewState(BattleEvent battleEvent, long now) => battleEvent switch
    {
        { Battle: { } battle, HaveBattle: true } when battle.IsOnProcess(now) => CardState.InBattle,
        { NextBattleTime: >= 0 and var next } when next < now => battleEvent.HaveBattle ? CardState.Close : CardState.WaitBattle,
        { Battle.FinalBattleDataWasLoaded: false } => CardState.EndingBattle,
        { Battle: { } battle } when !battleEvent.IsBattleRewardTaken(battle.id) || battleEvent.CanTakeTopReward() =>
            CardState.EndBattle,
        _ => now == battleEvent.NextBattleTime && battleEvent.HaveBattle ? CardState.Undefined : CardState.CountDown,
    };

    public override bool UpdateCardWithEvent(ClanEvent? clanEvent)
    {
        if (clanEvent != BattleEvent)
            return false;

        BattleState = DetectNewState(BattleEvent, Context.Core.Now);
        OnTick();
        return true;
    }

    public override void ExternalCheck()
    {
        if (!BattleEvent.IsSynchronizeSuccess)
            Synchronize(force: true);
    }

    /// <summary>Reloads the battle: its data may date from the player's last visit to the landing page.</summary>
    protected override void OnFirstFrame() => Synchronize(force: true);

    /// <summary>Called every second, and whenever the landing page updates its card.</summary>
    protected abstract void UpdateView();

    /// <summary>Called for each clan in the battle once it's loaded, in any order. Positions count from 1.</summary>
    protected abstract void OnClanLoaded(int position, Clan clan, BattleClanData data);

    private void OnTick()
    {
        var before = BattleState;
        var next = DetectNewState(BattleEvent, Context.Core.Now);
        if (next != before)
        {
            BattleState = next;
            synchronizeTimer = SynchronizePeriod;
            if (next == CardState.EndingBattle)
                Synchronize(force: true);
            else
                BattleEvent.Invalidate();

            if (next == CardState.Close || next == CardState.CountDown && !BattleEvent.EventInProccess)
            {
                DestroyCard();
                return;
            }
        }
        else if (--synchronizeTimer <= 0)
        {
            synchronizeTimer = SynchronizePeriod;
            if (next == CardState.WaitBattle)
                BattleEvent.Invalidate();
            else
                Synchronize(force: false);
        }

        UpdateView();
    }

    private void Synchronize(bool force) => BattleEvent.SynchronizeBattle(force).Forget();

    private void OnEventSynchronized()
    {
        if (IsGone)
            return;

        if (!BattleEvent.IsSynchronizeSuccess)
        {
            ShowError(() => Synchronize(force: true));
            return;
        }

        HideError();
        BattleRating.LoadClans(this, Context, BattleEvent, OnClanLoaded);
    }
}
