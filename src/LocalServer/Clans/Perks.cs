/*
 * Keeps each clan's perk levels in the perks table and its collected spheres in the clan's row.
 * Collect adds the spheres that MemberStatus works out from a score update, and Raise spends
 * points on a level. The number of free points is not stored: FreePoints derives it from those two
 * tables whenever it is needed.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>Members' spheres become points, and points raise perks: level n costs n. The game decides what a perk does.</summary>
internal sealed class Perks(ClanRules rules, Roster roster, Timeline timeline, Database database)
{
    private const int MaxPerkId = 99;

    /// <summary>
    /// A perk without a row, such as after a reset, is left out instead of being listed with level
    /// 0.
    /// </summary>
    public JsonArray Of(long clanId) => database
        .All<(long Id, long Level)>("SELECT perk_id, level FROM perks WHERE clan_id = @clanId", new { clanId })
        .ToJson(perk => new JsonObject { ["perk_id"] = perk.Id, ["level"] = perk.Level });

    public void Collect(Member member, long spheres)
    {
        if (spheres == 0)
            return;

        var total = database.Number(
            "UPDATE clans SET spheres = spheres + @spheres WHERE id = @ClanId RETURNING spheres", new { member.ClanId, spheres });
        // Posts news only when the total passes a whole point. At 100 spheres a point, going from
        // 250 to 310 does so (3 against 2), but from 310 to 370 does not.
        if (total / rules.SpheresPerPoint > (total - spheres) / rules.SpheresPerPoint)
            timeline.Add(member, ItemType.PerkPoints, new() { ["points"] = FreePoints(member.ClanId) });
    }

    public JsonObject Read(Player player, Request request)
    {
        var clan = roster.GetClan(roster.Require(player.Id, Role.Member).ClanId);
        // The spheres are sent as progress towards the next point: a total of 250 is shown as 50
        // of 100.
        return new()
        {
            ["available_perks"] = FreePoints(clan.Id),
            ["max_level"] = rules.MaxPerkLevel,
            ["spheres_count"] = clan.Spheres % rules.SpheresPerPoint,
            ["spheres_for_perk"] = rules.SpheresPerPoint,
        };
    }

    public JsonObject Raise(Player player, Request request)
    {
        var moderator = roster.Require(player.Id, Role.Moderator);
        var clanId = moderator.ClanId;
        var perkId = request.Integer("perk_id", 0, MaxPerkId);
        var level = 1 + database.Number(
            "SELECT level FROM perks WHERE clan_id = @clanId AND perk_id = @perkId", new { clanId, perkId });
        // The new level is also its price. With 1050 spheres at 100 a point, perks at levels 3 and
        // 1 have used 6 + 1 of 10 points. The 3 left can raise the second perk to level 2, but not
        // the first to level 4.
        if (level > rules.MaxPerkLevel || level > FreePoints(clanId))
            throw new RequestException(ClanErrors.NotPossible, "The perk is at its highest level, or the points do not suffice");

        database.Execute("REPLACE INTO perks VALUES (@clanId, @perkId, @level)", new { clanId, perkId, level });
        timeline.Add(moderator, ItemType.PerkRaised, new() { ["perk_id"] = perkId, ["level"] = level });
        return new() { ["perks"] = Of(clanId) };
    }

    /// <summary>
    /// Deleting the levels is enough to give the points back, because the clan's spheres are left
    /// as they are.
    /// </summary>
    public void Reset(Player player, Request request) =>
        database.Execute(
            "DELETE FROM perks WHERE clan_id = @ClanId", new { roster.Require(player.Id, Role.Administrator).ClanId });

    // Calculated from the spheres collected and the current levels, so that a reset can't return too many or too few.
    private long FreePoints(long clanId) => database.Number(
        """
        SELECT spheres / @SpheresPerPoint - (SELECT coalesce(sum(level * (level + 1) / 2), 0) FROM perks WHERE clan_id = @clanId)
        FROM clans WHERE id = @clanId
        """,
        new { clanId, rules.SpheresPerPoint });
}
