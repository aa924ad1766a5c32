namespace Tarrowind.LocalServer.Game;

/// <summary>A row of the <c>players</c> table, which the game server, referrals and clans share.</summary>
internal sealed class Player
{
    public long Number { get; init; }
    public required string Id { get; init; }
    public required string PrivateKey { get; init; }
    public long Registered { get; init; }
    public string Nick { get; set; } = "";
    public string Icon { get; set; } = "";

    /// <summary>In lower case.</summary>
    public string Country { get; set; } = "";

    public double Score { get; set; }
    public double WeeklyScore { get; set; }

    /// <summary>The score gained on <see cref="UpdatedDay"/>.</summary>
    public double DailyScore { get; set; }

    public long UpdatedDay { get; set; }

    /// <summary>The game's own JSON object, passed on to other players.</summary>
    public string Data { get; set; } = "{}";

    public void SetScore(double score, long today)
    {
        DailyScore = Math.Max(0, (UpdatedDay == today ? DailyScore : 0) + score - Score);
        Score = score;
        UpdatedDay = today;
    }

    /// <summary>The player's public record.</summary>
    public JsonObject ToJson() => new()
    {
        ["player_id"] = Id,
        ["nick"] = Nick,
        ["country"] = Country,
        ["icon"] = Icon,
        ["league"] = 0,
        ["time"] = Registered,
        ["score"] = Score,
        ["data"] = JsonNode.Parse(Data),
    };
}
