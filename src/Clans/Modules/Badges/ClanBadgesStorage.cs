/*
 * Compares the levels of the clan's badges with those last shown and passes the differences to the
 * announcer. The badges are read from the clan itself; only the shown levels and the id of their
 * clan are kept and saved. FromJson has to run before the first comparison, or the clan would be
 * taken for a new one and its new levels recorded silently.
 */
namespace Tarrowind.Clans.Model.Badges.ClanBadges;

/// <summary>The clan's badges, awarded by the server. Announces each new level once, while the clans window is open.</summary>
public sealed class ClanBadgesStorage(ClanCore core, IClanAnnouncer announcer) : BadgesStorage<ClanBadge>(core)
{
    private const string ClanKey = "clan_id";

    private readonly Dictionary<string, int> shownLevels = [];
    private string shownClanId = "";

    public override string SaveKey => "clnbdgs";

    public override IReadOnlyList<ClanBadge> BadgeList => Core.State.IsUserInClan ? Core.State.Clan!.Badges : [];

    public string? ClanId => Core.State.IsUserInClan ? Core.State.Clan!.Id : null;

    public override void OnGameConnected()
    {
        AddSet(Core.State.Game.ClanBadgesConfig);
        foreach (var set in new[] { "core", "top", "events" })
            AddSet(new CoreBadgesConfig(Core.Configuration.Section("clan_badges")[set]));
        Core.OnClansShowStateChanged += _ => UpdateBadges();
        Core.State.OnClanChanged += _ => UpdateBadges();
        UpdateBadges();
    }

    public override void UpdateBadges()
    {
        // While the window is closed nothing is recorded as shown, so new levels wait until it
        // opens.
        if (!Core.IsClansShowed)
            return;
        // Before the clan is loaded, ClanId is null. That would look like a change of clan and
        // clear the shown levels.
        if (Core.Initialized)
            AnnounceNewLevels();
        base.UpdateBadges();
    }

    public override JSONNode ToJson() =>
        WithLevels(JSONNode.Of((ClanKey, shownClanId)), shownLevels.Select(static entry => (entry.Key, entry.Value)));

    public override void FromJson(JSONNode data)
    {
        if (!data.IsObject)
            return;
        shownClanId = data[ClanKey].TextOr("");
        shownLevels.Clear();
        foreach (var (id, level) in ReadLevels(data))
            shownLevels[id] = level;
    }

    private void AnnounceNewLevels()
    {
        // Badges that a clan had before the player joined aren't announced.
        var isNewClan = shownClanId != ClanId;
        if (isNewClan)
            shownLevels.Clear();
        shownClanId = ClanId ?? "";
        foreach (var badge in BadgeList.Where(badge => shownLevels.GetValueOrDefault(badge.Id) != badge.Level))
        {
            shownLevels[badge.Id] = badge.Level;
            // In a new clan the levels are only recorded. Later, a badge shown at level 1 and now
            // at 3 is announced once, with 3.
            if (!isNewClan && FindGameBadgeById(badge.Id) != null)
                announcer.ShowClanBadge(badge.Id, badge.Level);
        }
    }
}
