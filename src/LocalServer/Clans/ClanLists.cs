/*
 * Answers the commands that list or look up clans. Most lists take the same path: Living starts
 * the SQL, the command appends conditions, order and limit, Select turns the resulting ids into
 * full records through the roster, and AsArray or Top writes them as JSON. WithOwnClan and
 * WithCountries then add extras to that same object. PeriodTop differs, as it returns bare scores
 * and works out the place of the player's own clan in SQL. SQL fragments are built from constants
 * of this class, and values from requests are passed as parameters.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>Public clan data: single clans, leaderboards, recommendations and search.</summary>
internal sealed class ClanLists(ClanRules rules, Roster roster, Badges badges, Database database)
{
    private const int PageSize = 25;
    private const int Recommendations = 20;
    private const int CountriesShown = 10;
    private const int MaxIds = 100;
    /// <summary>
    /// The id settles ties, so that clans with equal scores keep their order from one page to the
    /// next. ClanCalendar ranks by the same order for the old places.
    /// </summary>
    private const string ByScore = "score DESC, id";

    public JsonObject View(Request request)
    {
        var clan = roster.GetClan(request.Integer("id"));
        var json = clan.ToJson(rules);
        json["clan_members"] = roster.MembersOf(clan.Id).ToJson(member => member.ToJson());
        return new() { ["clan"] = json, ["badges"] = badges.Of(clan.Id) };
    }

    /// <summary>
    /// The list gives the number of entries, and each is then read again by its index as an
    /// integer.
    /// </summary>
    public JsonObject ByIds(Request request) =>
        AsArray(roster.FindClans([.. request.List("ids", MaxIds).Select((_, i) => request.Integer($"ids[{i}]"))]));

    public JsonObject OfPlayers(Request request)
    {
        // An application is also a row in "members", so the role test keeps applicants from
        // appearing as members. Players without a clan are missing from the response.
        var members = database.All<(string PlayerId, long ClanId)>(
            $"SELECT player_id, clan_id FROM members WHERE player_id IN @ids AND role > {Role.Applicant:D}",
            new { ids = request.List("ids", MaxIds) });
        // Relations refer to clans by position in this list. If players A, B and C are in clans 7,
        // 9 and 7, the ids are [7, 9] and the relations A: 0, B: 1, C: 0. This holds as long as
        // FindClans returns the clans in the order of the ids, with none left out.
        var ids = members.Select(member => member.ClanId).Distinct().ToList();
        return new()
        {
            ["clans"] = roster.FindClans(ids).ToJson(clan =>
                new JsonObject { ["clan_id"] = clan.Id.AsText(), ["title"] = clan.Title, ["icon"] = JsonNode.Parse(clan.Icon) }),
            ["relations"] = members.ToJson(member => member.PlayerId, member => ids.IndexOf(member.ClanId)),
        };
    }

    public JsonObject WorldTop(Request request) => WithCountries(Top(request, country: null, ByScore));

    /// <summary>
    /// Without a country in the request this lists the clans whose country is "unk", not those of
    /// the whole world.
    /// </summary>
    public JsonObject LocalTop(Request request) => Top(request, request.Country("country"), ByScore);

    /// <summary>
    /// Newer clans have higher ids, so this order needs no date.
    /// </summary>
    public JsonObject NewbiesTop(Request request) => Top(request, country: null, "id DESC");

    /// <summary>Returns only ids and scores: the client requests the clans' details separately.</summary>
    public JsonObject PeriodTop(Request request)
    {
        // Column names can't be SQL parameters, so the request's text merely selects one of these
        // fixed pairs, and any other text is refused. The condition "true" keeps the query valid
        // where no filter is needed. Clans without a gain are left out of the weekly and daily
        // lists.
        var (column, scored) = request.Text("type") switch
        {
            "all_time" => ("score", "true"),
            "weekly" => ("weekly_gain", "weekly_gain > 0"),
            "daily" => ("daily_gain", "daily_gain > 0"),
            _ => throw RequestException.Malformed("type"),
        };
        var country = request.CountryFilter();
        var skipped = request.Skipped(PageSize);
        var arguments = new { country, skipped, own = request.OwnClanId("clan_id") };
        var ranked = $"{Living(country)} AND {scored}";

        var rows = database.All<(long Id, double Score)>(
            $"SELECT id, {column} {ranked} ORDER BY {column} DESC, id LIMIT {PageSize} OFFSET @skipped", arguments);
        // Counts the clans up to and including the player's own, in the order of the list above.
        // With scores of 50 for clan 4 and 30 for clans 2 and 7, clan 7 gets place 3: clan 4 is
        // ahead by score, clan 2 by its lower id, and clan 7 counts itself. The inner query has no
        // row if the own clan is not in this ranking, for instance because it is in another
        // country.
        var place = database.Number(
            $"""
            SELECT (SELECT count(*) {ranked} AND {column} >= own_score AND ({column} > own_score OR id <= @own))
            FROM (SELECT {column} AS own_score {ranked} AND id = @own)
            """,
            arguments);
        // Places continue across pages: after 25 skipped rows, the first one has place 26.
        var top = rows.Select((row, i) => (Id: row.Id.AsText(), row.Score, Place: skipped + i + 1)).ToJson(
            row => row.Id, row => new JsonObject { ["clan_id"] = row.Id, ["score"] = row.Score, ["place"] = row.Place });
        return new() { ["top"] = top, ["place"] = place };
    }

    /// <summary>Clans that the player can join at once, those of their own country first.</summary>
    public JsonObject Recommend(Request request)
    {
        var own = request.OwnClanId("clan_id");
        // The country affects the order alone: the comparison gives 1 for the player's own country
        // and 0 for others, so DESC puts 1 first. An own id of 0 or -1 excludes no clan.
        var clans = Select(
            $"""
            {Living(null)} AND is_public AND member_count < @Capacity AND join_requirement <= @score AND id != @own
            ORDER BY country = @country DESC, {ByScore} LIMIT {Recommendations}
            """,
            new { rules.Capacity, score = request.Amount("score"), own, country = request.Country("country") });
        return WithCountries(WithOwnClan(AsArray(clans), own));
    }

    /// <summary>Finds clans by part of the title or by the whole tag, ignoring case.</summary>
    public JsonObject Search(Request request)
    {
        var text = (request.OptionalText("search") ?? "").Trim();
        var country = request.CountryFilter();
        // The title is compared with the whole text, the tag without its leading #: "#ab1" looks
        // for titles containing "#ab1" or the tag "AB1". If the request has a score, clans that
        // are full or require more are left out; without one, the null turns that test off.
        return AsArray(Select(
            $"""
            {Living(country)} AND (instr(search_title, @part) OR tag = @tag) AND (is_public OR NOT @onlyPublic)
                AND (@score IS NULL OR (join_requirement <= @score AND member_count < @Capacity))
            ORDER BY {ByScore} LIMIT {PageSize} OFFSET @skipped
            """,
            new
            {
                country,
                part = text.ToLowerInvariant(),
                tag = text.TrimStart('#').ToUpperInvariant(),
                onlyPublic = request.Flag("public"),
                score = request.Has("score") ? request.Amount("score") : (double?)null,
                rules.Capacity,
                skipped = request.Skipped(PageSize),
            }));
    }

    /// <summary>
    /// Ends inside the WHERE clause, so callers can go on with AND or ORDER BY. If a country is
    /// given, they must also pass a parameter named country.
    /// </summary>
    private static string Living(string? country) =>
        country == null ? "FROM clans WHERE is_deleted = 0" : "FROM clans WHERE is_deleted = 0 AND country = @country";

    // Selects only ids, then loads the records of this page: each record includes ranks, which take time to count.
    private List<Clan> Select(string from, object arguments) =>
        roster.FindClans(database.All<long>($"SELECT id {from}", arguments));

    /// <summary>
    /// The order becomes part of the SQL text, so it must come from a constant and not from a
    /// request.
    /// </summary>
    private JsonObject Top(Request request, string? country, string order)
    {
        var clans = Select(
            $"{Living(country)} ORDER BY {order} LIMIT {PageSize} OFFSET @skipped",
            new { country, skipped = request.Skipped(PageSize) });
        var top = new JsonObject { ["clans"] = clans.ToJson(clan => clan.Id.AsText(), clan => clan.ToJson(rules)) };
        return WithOwnClan(top, request.OwnClanId("user_clan_id"));
    }

    private JsonObject AsArray(List<Clan> clans) => new() { ["clans"] = clans.ToJson(clan => clan.ToJson(rules)) };

    /// <summary>
    /// Adds the player's clan even if it is not on this page, so that the client can show it beside
    /// the list. Without such a clan the field is absent.
    /// </summary>
    private JsonObject WithOwnClan(JsonObject list, long id)
    {
        if (roster.FindClan(id) is { } own)
            list["user_clan"] = own.ToJson(rules);
        return list;
    }

    private JsonObject WithCountries(JsonObject list)
    {
        // Sums up all living clans, not just those on the page, and skips those with no known
        // country. SQLite's total() returns a floating-point number, as the tuple expects, even
        // where the scores are whole.
        var countries = database.All<(string Code, double Total)>(
            $"""
            SELECT country, total(score) {Living(null)} AND country != 'unk'
            GROUP BY country ORDER BY total(score) DESC, country LIMIT {CountriesShown}
            """);
        list["country_top"] = countries.ToJson(country =>
            new JsonObject { ["country"] = country.Code, ["total"] = country.Total });
        return list;
    }
}
