/*
 * Translates what happens in the game into progress of badges, one class for each set in the
 * configuration. The trackers keep no progress themselves: Set replaces the total in
 * PlayerBadgesStorage and Add increases it, and the storage decides whether a level is reached.
 * The storage creates the trackers, calls CheckProgress periodically and ProcessFirstLaunch once;
 * the Update and Increment methods are called when something happens.
 */
namespace Tarrowind.Clans.Model.Badges.UserBadges;

/// <summary>Tracks the player's progress in one set of badges.</summary>
/// <param name="storage">Receives the progress.</param>
/// <param name="setName">Name of the set in the configuration.</param>
public abstract class BaseAdditionalBadges(PlayerBadgesStorage storage, string setName)
{
    public string SetName => setName;

    protected PlayerBadgesStorage Storage => storage;

    /// <summary>Called with every periodic check.</summary>
    public virtual void CheckProgress() { }

    /// <summary>Called once per player, when it's known whether they are in a clan.</summary>
    public virtual void ProcessFirstLaunch() { }

    /// <summary>
    /// Can be repeated at each check, because the storage ignores a total equal to the recorded
    /// one.
    /// </summary>
    protected void Set(string id, double progress) => storage.UpdateBadgeProgress(id, progress, isDeltaProgress: false);

    /// <summary>
    /// Each call counts, so call it once for each occurrence.
    /// </summary>
    protected void Add(string id, double progress) => storage.UpdateBadgeProgress(id, progress, isDeltaProgress: true);
}

public sealed class CoreBadges(PlayerBadgesStorage storage, ClanCore core) : BaseAdditionalBadges(storage, "core")
{
    public const string LifeTimeKey = "player_life_time", TotalMessagesKey = "player_total_messages";
    public const string BecameModeratorKey = "player_became_moderator", ClanCreatedKey = "player_clan_created";

    public override void CheckProgress()
    {
        UpdateLifeTimeBadgeProgress();
        UpdateBecameModeratorBadgeProgress();
        // Goes by the role, so an administrator gets this badge even if OnClanCreated didn't run
        // on this device.
        if (core.State.Registered && core.State.Role.IsAdministrator())
            UpdateClanCreatedBadgeProgress();
    }

    /// <summary>
    /// The progress is the number of days since the start: 172800 seconds give 2. It is set as a
    /// total, so missed checks lose nothing.
    /// </summary>
    public void UpdateLifeTimeBadgeProgress()
    {
        // Without a date, the player would seem to have started in 1970.
        if (core.State.Game.StartGameDate is > 0 and var start)
            Set(LifeTimeKey, (core.Now - start) / DateUtils.SecondsInDay);
    }

    /// <summary>
    /// Runs at each check and also when the user is loaded. Losing the role later doesn't lower the
    /// progress, as nothing sets it back.
    /// </summary>
    public void UpdateBecameModeratorBadgeProgress()
    {
        if (core.State.Registered && core.State.Role.IsModerator())
            Set(BecameModeratorKey, 1);
    }

    public void UpdateClanCreatedBadgeProgress() => Set(ClanCreatedKey, 1);

    public void UpdateTotalMessagesBadgeProgress() => Add(TotalMessagesKey, 1);
}

public sealed class StoreAdditionalBadges(PlayerBadgesStorage storage) : BaseAdditionalBadges(storage, "buyable")
{
    public const string SubscriptionBadgeKey = "player_subscription_badge";

    public void UpdateSubscriptionBadgeProgress(bool activeSub)
    {
        // Ending a subscription has to remove the record, since setting the progress to 0 would
        // leave the level: progress only ever raises it.
        if (activeSub)
            Set(SubscriptionBadgeKey, 1);
        else
            Storage.ResetBadge(SubscriptionBadgeKey);
    }
}

public sealed class WarehouseAdditionalBadges(PlayerBadgesStorage storage) : BaseAdditionalBadges(storage, "warehouse")
{
    public const string WarehouseResourceRequestKey = "player_warehouse_resource_request";
    public const string WarehouseResourceRequestAnswerKey = "player_warehouse_resource_request_answer";

    public void UpdateRequestBadgeProgress(long progress) => Add(WarehouseResourceRequestKey, progress);

    public void UpdateRequestAnswerBadgeProgress(long progress) => Add(WarehouseResourceRequestAnswerKey, progress);
}

public sealed class EventsAdditionalBadges(PlayerBadgesStorage storage) : BaseAdditionalBadges(storage, "events")
{
    public const string EventsTopKey = "player_events_top_1", EventsEnterKey = "player_events_enter";

    /// <summary>
    /// Replaces the total, while IncrementEventTopProgress adds to it: after a total of 3, an
    /// update with 5 gives 5, and an increment then gives 6.
    /// </summary>
    public void UpdateEventTopProgress(long progress) => Set(EventsTopKey, progress);

    public void UpdateEventsEnterProgress(long progress) => Set(EventsEnterKey, progress);

    public void IncrementEventTopProgress() => Add(EventsTopKey, 1);

    public void IncrementEventsEnterProgress() => Add(EventsEnterKey, 1);
}

public sealed class PerksAdditionalBadges(PlayerBadgesStorage storage, IState state) : BaseAdditionalBadges(storage, "perks")
{
    public const string PerksXpGainKey = "player_perks_xp_gain";

    public void UpdatePerksXpGainProgress(long progress) => Add(PerksXpGainKey, progress);

    public override void ProcessFirstLaunch()
    {
        // Credits the Spheres that the player already has as a starting amount. They are added, so
        // a second run would count them twice; the storage's saved flag prevents that.
        if (state.IsUserInClan && state.Game.Spheres > 0)
            UpdatePerksXpGainProgress(state.Game.Spheres);
    }
}
