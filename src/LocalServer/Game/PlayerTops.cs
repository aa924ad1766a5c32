namespace Tarrowind.LocalServer.Game;

/// <summary>Ranks the players who have a score. If two are equal, the one who registered first is ahead.</summary>
internal sealed class PlayerTops(Database database, TimeProvider time)
{
    public const int PageSize = 20;

    /// <param name="country">Null ranks the whole world.</param>
    public JsonObject Read(Player player, string type, string? country, long skipped)
    {
        var today = time.Today;
        var (column, period, own) = type switch
        {
            "all_time" => ("score", "", player.Score),
            "weekly" => ("weekly_score", "", player.UpdatedDay > today - 7 ? player.WeeklyScore : 0),
            "daily" => ("daily_score", "updated_day = @today AND", player.UpdatedDay == today ? player.DailyScore : 0),
            _ => throw RequestException.Malformed("type"),
        };
        if (type == "weekly")
            ForgetOldWeeks(today);

        var ranked = $"FROM players WHERE {period} {(country == null ? "" : "country = @country AND")}";
        var arguments = new { today, country, own, player.Number, skipped };

        // The inner query skips rows in the index alone, which keeps the last pages quick.
        var rows = database.All<(string Id, double Score)>(
            $"""
            SELECT id, {column} FROM players WHERE number IN
                (SELECT number {ranked} {column} > 0 ORDER BY {column} DESC, number LIMIT {PageSize} OFFSET @skipped)
            ORDER BY {column} DESC, number
            """,
            arguments);
        var place = own <= 0 || (country != null && country != player.Country) ? 0 : database.Number(
            $"""
            SELECT (SELECT count(*) {ranked} {column} > @own)
                + (SELECT count(*) {ranked} {column} = @own AND number <= @Number)
            """,
            arguments);

        return new JsonObject
        {
            ["player_stat"] = Row(player.Id, place, own),
            ["top"] = rows.Index().ToJson(row => Row(row.Item.Id, skipped + row.Index + 1, row.Item.Score)),
        };
    }

    // Games report the weekly scores. Without this, the score of a player who stays away would never expire.
    private void ForgetOldWeeks(long today) => database.Execute(
        """
        UPDATE players INDEXED BY players_weekly_expiry SET weekly_score = 0
        WHERE weekly_score > 0 AND updated_day <= @today - 7
        """,
        new { today });

    private static JsonObject Row(string id, long place, double score) =>
        new() { ["player_id"] = id, ["place"] = place, ["score"] = score };
}
