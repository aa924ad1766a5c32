using Tarrowind.Clans.Events.ClanBattle;

namespace Tarrowind.Clans.Events;

public enum EventType
{
    Undefined = 0,
    Battle = 1,
}

/// <summary>Something that a clan takes part in for a limited time.</summary>
public abstract class ClanEvent
{
    public event Block<ClanEvent>? OnEventStateChanged, OnInvalidate;

    public abstract EventType EventType { get; }

    /// <summary>The event wants the player's attention now.</summary>
    public abstract bool EventInProccess { get; }

    /// <summary>The event has been started for its current period.</summary>
    public bool IsExecuted { get; private set; }

    /// <summary>Starts the event once per period.</summary>
    public void CheckEventStatus()
    {
        if (EventInProccess == IsExecuted)
            return;
        IsExecuted = EventInProccess;
        if (IsExecuted)
            ExecuteEvent();
    }

    /// <summary>Reloads the player's state from the server.</summary>
    public void Invalidate() => OnInvalidate.SafeInvoke(this);

    public void InvokeEventStateChanged() => OnEventStateChanged.SafeInvoke(this);

    public virtual void StopEvent()
    {
        IsExecuted = false;
        InvokeEventStateChanged();
    }

    public abstract void ExecuteEvent();
}

/// <summary>Owns the events of the clan. The battle is the only kind.</summary>
public sealed class EventsCore : ClanModule
{
    private const string BattleKey = "bttlEvnt";

    private readonly ClanCore core;
    private readonly bool isBattleEnabled;

    public EventsCore(ClanCore core)
    {
        this.core = core;
        isBattleEnabled = core.Configuration.Section("clan_events")["battle"].AsBool();
        BattleEvent = new BattleEvent(core, new BattleEvent.Defaults(core.Params.Section("events")["battle"]));
        BattleEvent.OnEventStateChanged += EventStateChanged;
        BattleEvent.OnInvalidate += _ => core.CheckCounters();
    }

    public event Block<EventType>? OnEventStateChanged;

    public override string SaveKey => "evntsCr";

    public BattleEvent BattleEvent { get; }

    public bool IsEventSupported(EventType type) => type == EventType.Battle && isBattleEnabled;

    /// <summary>The event that should have a card on the landing page now.</summary>
    public ClanEvent? GetEventWithCard() => isBattleEnabled && BattleEvent.EventInProccess ? BattleEvent : null;

    public override JSONNode ToJson() => JSONNode.Of((BattleKey, BattleEvent.ToJson()));

    public override void FromJson(JSONNode data) => BattleEvent.FromJson(data[BattleKey]);

    protected internal override void OnUserLoaded(PlayerMainInfo? info) =>
        BattleEvent.UpdateBattleData(core.State.User?.BattleId ?? -1, info?.nextBattleTime ?? -1, info?.haveBattle ?? false);

    protected internal override void OnClanLeaved() => BattleEvent.UpdateBattleData(-1, -1, haveBattle: false);

    private void EventStateChanged(ClanEvent changed)
    {
        if (!IsEventSupported(changed.EventType))
            return;
        OnEventStateChanged.SafeInvoke(changed.EventType);
        if (changed.EventInProccess)
            changed.CheckEventStatus();
    }
}
