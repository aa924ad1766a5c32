/*
 * Keeps the badge levels of clans and players in the database and posts each rise to the clan's
 * timeline. The two kinds take different paths: Award works out clan levels here, from the
 * thresholds in the configuration file, while Report takes a player's level from the client and
 * checks just its form and range. Reaches reads the figures in the Clan object that it is given,
 * so a caller must load the clan after the change that may earn a badge, as Battles does once it
 * has counted a victory.
 */
using System.Text.RegularExpressions;

namespace Tarrowind.LocalServer.Clans;

/// <summary>Awards badges to clans, and announces players' new badges in their clan's chat.</summary>
internal sealed partial class Badges(string contentFolder, Roster roster, Timeline timeline, Database database)
{
    /// <summary>
    /// Limits player badges alone. The highest level of a clan badge is the number of its steps in
    /// the configuration.
    /// </summary>
    private const int MaxPlayerLevel = 100;

    /// <summary>The value required for each level of a clan badge, from the clients' own configuration file.</summary>
    private readonly Dictionary<string, double[]> clanBadges =
        JsonNode.Parse(File.ReadAllText(Path.Combine(contentFolder, "clans", "configuration.json")))!["clan_badges"]!.AsObject()
            .SelectMany(static set => set.Value!.AsArray())
            .ToDictionary(
                static badge => (string)badge!["id"]!,
                static badge => badge!["levels"]!.AsArray().Select(static level => (double)level!["upgrade_value"]!).ToArray());

    /// <summary>
    /// Ends in \z because $ would also accept a line break after the id. The longest id has 63
    /// characters: the prefix of 7 and 56 more.
    /// </summary>
    [GeneratedRegex(@"^player_[a-z0-9_]{1,56}\z")]
    private static partial Regex PlayerBadgeId { get; }

    public JsonArray Of(long clanId) => Levels(clanId).ToJson(badge => ToJson(badge.Key, badge.Value));

    /// <summary>Raises the clan's badges to the levels that it has reached. They are never lowered.</summary>
    public void Award(Clan clan, long? date = null)
    {
        // Read once, before the loop. A badge that the clan doesn't hold yet is missing here and
        // counts as level 0, so reaching no step stores nothing.
        var held = Levels(clan.Id);
        foreach (var (id, steps) in clanBadges)
        {
            // The level is the number of steps reached, so their order in the file doesn't matter.
            // With steps 10, 20 and 30, a clan of 25 members has level 2. For a place the test is
            // reversed: with steps 100, 50 and 10, place 30 also gives level 2.
            var level = steps.Count(step => Reaches(clan, id, step));
            if (clan.IsDeleted || level <= held.GetValueOrDefault(id))
                continue;

            database.Execute("REPLACE INTO clan_badges VALUES (@clanId, @id, @level)", new { clanId = clan.Id, id, level });
            // The entry needs a member as its author, so it goes to the one with the highest role.
            // A jump over several levels makes one entry, with the final level.
            timeline.Add(roster.MembersOf(clan.Id).MaxBy(member => member.Role)!, ItemType.ClanBadge, ToJson(id, level), date);
        }
    }

    public void Report(Player player, Request request)
    {
        var id = request.Text("badge_id");
        // Lets the whole int range through, so that a level that is too high is answered with
        // DropBadge below, a code that the client reacts to.
        var level = request.Integer("level", int.MinValue, int.MaxValue);
        var row = new { playerId = player.Id, id, level };
        var known = database.Number("SELECT level FROM player_badges WHERE player_id = @playerId AND badge_id = @id", row);
        if (!PlayerBadgeId.IsMatch(id) || level <= known || level > MaxPlayerLevel)
            throw new RequestException(ClanErrors.DropBadge, "The badge is unknown or nothing new");

        database.Execute("REPLACE INTO player_badges VALUES (@playerId, @id, @level)", row);
        // Applicants and players without a clan keep the badge, but it is not announced anywhere.
        if (roster.FindMember(player.Id) is { Role: >= Role.Member } member)
            timeline.Add(member, ItemType.PlayerBadge, ToJson(id, level));
    }

    private Dictionary<string, long> Levels(long clanId) =>
        database.All<(string, long)>("SELECT badge_id, level FROM clan_badges WHERE clan_id = @clanId", new { clanId })
            .ToDictionary();

    /// <summary>
    /// A clan without any score has a place too, so "clan_top" also requires a score. Badge ids
    /// that the configuration has but this list lacks stay at level 0.
    /// </summary>
    private static bool Reaches(Clan clan, string id, double step) => id switch
    {
        "clan_members" => clan.MemberCount >= step,
        "clan_score" => clan.Score >= step,
        "clan_battles" => clan.BattlesWon >= step,
        "clan_top" => clan.Score > 0 && clan.Place <= step,
        _ => false,
    };

    private static JsonObject ToJson(string id, long level) => new() { ["badge_id"] = id, ["level"] = level };
}
