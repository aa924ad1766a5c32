using System.Collections.Concurrent;

namespace Tarrowind.LocalServer.Vorn;

/// <summary>The codes of <c>content/server/codes.json</c>. Upper and lower case don't matter.</summary>
public sealed class BonusCodes
{
    private readonly ConcurrentDictionary<string, Bonus> bonuses = new(StringComparer.OrdinalIgnoreCase);
    private readonly Database database;
    private readonly TimeProvider time;

    internal BonusCodes(string file, Database database, TimeProvider time)
    {
        this.database = database;
        this.time = time;
        foreach (var (code, entry) in JsonNode.Parse(File.ReadAllText(file))?.AsObject() ?? [])
        {
            var reward = entry?["action_data"] ?? throw new JsonException($"{Path.GetFileName(file)}: {code} lacks action_data");
            Add(code, reward.ToJsonString(), (int?)entry["limit"], (DateTimeOffset?)entry["expires"]);
        }
    }

    /// <param name="actionData">JSON that the game understands, such as <c>{"add":{"gold":100}}</c>.</param>
    /// <param name="limit">On how many devices the code can be used; null for any number.</param>
    public void Add(string code, string actionData, int? limit = null, DateTimeOffset? expires = null) =>
        bonuses[code] = new Bonus(code.ToUpperInvariant(), actionData, limit, expires);

    internal JsonNode? Redeem(string device, string code)
    {
        if (!bonuses.TryGetValue(code.Trim(), out var bonus))
            throw new RequestException(ErrorCodes.UnknownCode, "Unknown code");

        // A device gets the same response every time: the first may have been lost, and the game pays out only once.
        var isNew = database.Execute("INSERT OR IGNORE INTO used_codes VALUES (@Code, @device)", new { bonus.Code, device }) > 0;
        if (isNew && (time.GetUtcNow() >= bonus.Expires || IsOverLimit(bonus)))
            throw new RequestException(ErrorCodes.CodeExpired, "This code has expired");

        return JsonNode.Parse(bonus.ActionData);
    }

    private bool IsOverLimit(Bonus bonus) =>
        bonus.Limit != null
        && database.Number("SELECT count(*) FROM used_codes WHERE code = @Code", new { bonus.Code }) > bonus.Limit;

    private sealed record Bonus(string Code, string ActionData, int? Limit, DateTimeOffset? Expires);
}
