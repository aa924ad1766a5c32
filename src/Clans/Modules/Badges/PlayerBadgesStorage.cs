/*
 * Keeps the player's badge records and carries each change to the game, the screens and the
 * server. Trackers report progress through UpdateBadgeProgress, and purchases come through
 * BuyBadge; both change a record, call UpdateBadges to hand the list to the game, and announce a
 * new level. Announce also queues a report in notApplied, which CheckBadges sends again until it
 * is settled. OnGameConnected has to run first, because ids without a loaded definition are
 * ignored. Update drives two timers, one for progress and one for the subscription.
 */
namespace Tarrowind.Clans.Model.Badges.UserBadges;

public sealed class BadgeParams(JSONNode json)
{
    /// <summary>Badges can be bought.</summary>
    public bool StoreEnabled { get; } = json["store_enabled"].AsBool();

    /// <summary>
    /// If true, no periodic check runs until UnblockPeriodicCheck is called.
    /// </summary>
    public bool StartWithBlockedPeriodicCheck { get; } = json["start_with_blocked_check"].AsBool();

    /// <summary>Seconds between two checks of the progress; less than 10 counts as 10.</summary>
    public float UpdateInterval { get; } = json["update_interval"].AsFloat();

    /// <summary>Values and prices that override the built-in ones, by badge id.</summary>
    public JSONNode BadgesData { get; } = json["badges"];
}

/// <summary>
/// Levels up, sells and announces the player's badges, and reports them to the clan. The game saves the badges; this module saves
/// the reports that the server hasn't accepted yet.
/// </summary>
public sealed class PlayerBadgesStorage : BadgesStorage<PlayerBadge>
{
    private const string FirstLaunchKey = "frst_lnch_prcssd";
    private const float LeastCheckSeconds = 10, SubscriptionCheckSeconds = 1;

    /// <summary>The server's code for a report that it will never accept.</summary>
    private const int Dropped = 99;

    private readonly BadgeParams badgeParams;
    private readonly IClanAnnouncer announcer;
    private readonly BaseAdditionalBadges[] trackers;
    private readonly List<PlayerBadge> badgeList = [];
    private readonly List<(string Id, int Level)> notApplied = [];
    /// <summary>
    /// Reports awaiting a reply, so that a periodic check doesn't send the same level a second time
    /// meanwhile.
    /// </summary>
    private readonly HashSet<(string Id, int Level)> underWay = [];
    private bool isFirstLaunchProcessed, isCheckBlocked, isSubscriptionChecked;
    /// <summary>
    /// The first is measured on the clock of Now and the second on that of RealNow, so they can't
    /// be compared with each other.
    /// </summary>
    private double nextCheckAt, nextSubscriptionCheckAt;
    /// <summary>
    /// Null until the first check, while an empty string means no subscription. The first check
    /// therefore counts as a change even for a player without one.
    /// </summary>
    private string? seenSubscription;

    public PlayerBadgesStorage(ClanCore core, BadgeParams badgeParams, IClanAnnouncer announcer) : base(core)
    {
        this.badgeParams = badgeParams;
        this.announcer = announcer;
        isCheckBlocked = badgeParams.StartWithBlockedPeriodicCheck;
        var on = core.Configuration.ModulesConfig;
        CoreBadges = new CoreBadges(this, core);
        StoreBadges = new StoreAdditionalBadges(this);
        WarehouseBadges = on.WarehouseModuleEnable ? new WarehouseAdditionalBadges(this) : null;
        EventsBadges = on.EventsModuleEnable ? new EventsAdditionalBadges(this) : null;
        PerksBadges = on.PerksModuleEnable ? new PerksAdditionalBadges(this, core.State) : null;
        // Leaves out the trackers of disabled modules, so OnGameConnected doesn't load their sets.
        trackers = [.. new BaseAdditionalBadges?[] { CoreBadges, StoreBadges, WarehouseBadges, EventsBadges, PerksBadges }
            .OfType<BaseAdditionalBadges>()];
    }

    public override string SaveKey => "plrbdgs";

    public override IReadOnlyList<PlayerBadge> BadgeList => badgeList;

    /// <summary>The badge beside the player's name.</summary>
    public ActiveBadge? ActiveBadge => Core.State.Game.ActiveBadge;

    public CoreBadges CoreBadges { get; }

    public StoreAdditionalBadges StoreBadges { get; }

    /// <summary>Null if the warehouse module is disabled.</summary>
    public WarehouseAdditionalBadges? WarehouseBadges { get; }

    public EventsAdditionalBadges? EventsBadges { get; }

    public PerksAdditionalBadges? PerksBadges { get; }

    public override void OnGameConnected()
    {
        // Has to come before anything that calls UpdateBadges, which overwrites the game's list
        // with this one and would wipe the saved badges.
        badgeList.AddRange(Core.State.Game.UnlockedBadges ?? []);
        AddSet(Core.State.Game.PlayerBadgesConfig);
        foreach (var tracker in trackers)
            AddSet(new CoreBadgesConfig(Core.Configuration.Section("player_badges")[tracker.SetName]));
        // Overrides are applied after all sets are added and before the first check, so that
        // progress is measured against the final values.
        foreach (var badge in GameBadges)
            badge.FromJson(badgeParams.BadgesData[badge.Id]);
        CheckBadges();
    }

    /// <summary>Announces only the highest of several new levels, and none before the player has registered.</summary>
    public void UpdateBadgeProgress(string id, double progress, bool isDeltaProgress)
    {
        // A badge without a record passes, since comparing a null level gives false. At the
        // highest level, further progress isn't recorded.
        if (FindGameBadgeById(id) is not { } badge || FindBadgeById(id)?.Level >= badge.MaxLevel)
            return;
        var record = RecordOf(id);
        // Infinite progress would satisfy levels without a value, and also those past the end of
        // the list, so the loop below wouldn't end. An unchanged total returns early, which spares
        // an update at each check.
        if (!double.IsFinite(progress) || !isDeltaProgress && record.CurrentProgressValue == progress)
            return;
        record.CurrentProgressValue = isDeltaProgress ? record.CurrentProgressValue + progress : progress;

        var before = record.Level;
        // With values 10, 50 and 100, progress of 60 takes a record from level 0 to 2 and stops at
        // 100. Reaching a value exactly is enough.
        while (badge.GetUpgradeValue(record.Level) <= record.CurrentProgressValue)
        {
            record.Level++;
            record.Type = BadgeType.ByAchieve;
        }

        UpdateBadges();
        if (record.Level == before || !Core.State.Registered)
            return;
        // Comes before saving, so that the report it queues is part of the save.
        Announce(badge, record.Level);
        // Saves right away, or the game would announce the badge again after being killed.
        Core.Services.Save();
    }

    /// <summary>Buys the next level.</summary>
    public async Task<Reply<Null>> BuyBadge(string? id)
    {
        if (string.IsNullOrEmpty(id))
            return new Failure(1, "Badge id is null!");
        if (FindGameBadgeById(id) is not { } badge)
            return new Failure(3, "Game badge was not found!");
        var level = FindBadgeById(id)?.Level ?? 0;
        if (level >= badge.MaxLevel)
            return new Failure(4, "Badge have maximum level!");
        // The entry at the current level describes the next one: at level 1, entry 1 holds the
        // price of level 2. This and the checks above return before anything is paid.
        if (badge.GetPrice(level) is not { } price)
            return new Failure(5, "Price is null!");

        var reply = await Core.Pay(price, PlaceOfSpendResources.BuyPlayerBadge, () =>
        {
            var record = RecordOf(id);
            // Progress may have raised the level during the payment. If level 2 was bought but 3
            // has been reached meanwhile, 3 stays.
            record.Level = Math.Max(record.Level, level + 1);
            record.Type = BadgeType.ByBuy;
            UpdateBadges();
            Announce(badge, record.Level);
        });
        if (!reply.Succeeded)
            announcer.Warn(Texts.ClansPlayerBadgesBuyError);
        return reply;
    }

    /// <param name="badgeId">Null takes the badge off, which needs no subscription.</param>
    /// <param name="level">The level whose picture is shown.</param>
    public void SetActiveBadge(string? badgeId, int level)
    {
        if (badgeId != null && !CanSetActiveBadge)
            return;
        Core.State.Game.ActiveBadge = new ActiveBadge(badgeId, level);
        UpdateBadges();
    }

    public void ResetBadge(string id)
    {
        if (FindGameBadgeById(id) == null || FindBadgeById(id) is not { } record)
            return;
        // The badge is taken off before its record goes, so listeners aren't told of a worn badge
        // that is missing from the list.
        if (ActiveBadge?.Id == id)
            SetActiveBadge(null, 0);
        badgeList.Remove(record);
        UpdateBadges();
    }

    public override void UpdateBadges()
    {
        // The game gets a copy of the list, so adding or removing a record reaches it only through
        // this method.
        Core.State.Game.UnlockedBadges = [.. badgeList];
        base.UpdateBadges();
    }

    /// <summary>Call this in games with subscriptions, once it's known whether the player has one.</summary>
    public void ActivateSubscriptionCheck()
    {
        isSubscriptionChecked = true;
        CheckSubscription();
    }

    public void UnblockPeriodicCheck()
    {
        isCheckBlocked = false;
        CheckBadges();
    }

    public override JSONNode ToJson() => WithLevels(JSONNode.Of((FirstLaunchKey, isFirstLaunchProcessed)), notApplied);

    public override void FromJson(JSONNode data)
    {
        isFirstLaunchProcessed = data[FirstLaunchKey].AsBool();
        // Appends to the list, so loading twice would queue the reports twice.
        notApplied.AddRange(ReadLevels(data));
    }

    protected internal override void Update(FrameClock frames)
    {
        if (frames.Now >= nextCheckAt)
            CheckBadges();
        if (frames.RealNow >= nextSubscriptionCheckAt)
            CheckSubscription();
    }

    /// <summary>
    /// Bypasses CheckBadges, so it works even while the periodic check is blocked.
    /// </summary>
    protected internal override void OnUserLoaded(PlayerMainInfo? info) => CoreBadges.UpdateBecameModeratorBadgeProgress();

    protected internal override void OnClanCreated() => CoreBadges.UpdateClanCreatedBadgeProgress();

    protected internal override void OnMessageSent() => CoreBadges.UpdateTotalMessagesBadgeProgress();

    private PlayerBadge RecordOf(string id)
    {
        if (FindBadgeById(id) == null)
            badgeList.Add(new PlayerBadge(id));
        return FindBadgeById(id)!;
    }

    private void CheckBadges()
    {
        // Returns without setting the next time, so Update tries again each frame until the check
        // can run.
        if (isCheckBlocked || !Core.State.IsConnected)
            return;
        nextCheckAt = Core.Services.Frames.Now + Math.Max(badgeParams.UpdateInterval, LeastCheckSeconds);
        // Goes through a copy, because Report removes settled entries from the list, possibly
        // while this loop is still running.
        if (notApplied.Count > 0 && Core.Services.IsOnline())
            notApplied.ToList().ForEach(entry => Report(entry).Forget());
        foreach (var tracker in trackers)
            tracker.CheckProgress();
        // Some trackers need the clan, which a registered player's game loads later.
        if (isFirstLaunchProcessed || Core.State.Registered && !Core.Initialized)
            return;
        // Set before the trackers run, because their progress may cause a save. A save without the
        // flag would let the same amounts be added again after a restart.
        isFirstLaunchProcessed = true;
        foreach (var tracker in trackers)
            tracker.ProcessFirstLaunch();
    }

    private void CheckSubscription()
    {
        if (!isSubscriptionChecked || !Core.State.IsConnected)
            return;
        nextSubscriptionCheckAt = Core.Services.Frames.RealNow + SubscriptionCheckSeconds;
        var subscription = Core.State.Game.SubscriptionId ?? "";
        if (subscription == seenSubscription)
            return;
        seenSubscription = subscription;
        StoreBadges.UpdateSubscriptionBadgeProgress(subscription != "");
        // A badge that was taken off leaves an ActiveBadge with a null id, so the id is tested and
        // not just the object.
        if (!CanSetActiveBadge && ActiveBadge is { Id.Length: > 0 })
            SetActiveBadge(null, 0);
    }

    private void Announce(IGameBadge badge, int level)
    {
        if (!badge.DontSendOnServer)
        {
            // Queued before sending, so that Report finds the entry to remove even if the reply
            // comes at once. Badges that aren't sent are still shown to the player.
            notApplied.Add((badge.Id, level));
            Report((badge.Id, level)).Forget();
        }

        announcer.ShowPlayerBadge(badge.Id, level);
    }

    /// <summary>A level stays in the list, and so in the save, until the server has accepted or finally refused it.</summary>
    private async Task Report((string Id, int Level) entry)
    {
        if (!underWay.Add(entry))
            return;
        var reply = await Core.SendBadge(entry.Id, entry.Level);
        underWay.Remove(entry);
        // After another failure the entry stays, and a later periodic check sends it again if the
        // player is online.
        if (reply.Succeeded || reply.Code == Dropped)
            notApplied.Remove(entry);
    }
}
