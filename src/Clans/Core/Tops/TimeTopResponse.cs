namespace Tarrowind.Clans.Model.Tops;

/// <summary>The periods that have rankings.</summary>
public static class TopPeriods
{
    public const string AllTime = "all_time", Weekly = "weekly", Daily = "daily";
}

/// <summary>
/// The best clans of a period. The server sends only ids, ranks and scores; <see cref="LoadClans"/> loads the rest.
/// </summary>
public sealed class TimeTopResponse : TopResponse
{
    public TimeTopResponse(JSONNode data, string? playerClanId)
    {
        foreach (var row in data["top"])
        {
            items.Add(new Clan());
            items[^1].FromTopJson(row);
        }

        PlayerClanId = playerClanId;
        if (!string.IsNullOrEmpty(playerClanId))
            userItem = items.Find(clan => clan.Id == playerClanId) ?? new Clan(playerClanId, data["place"].AsLong());
    }

    public string? PlayerClanId { get; }

    /// <summary>Loads all clans in parallel, and drops from the page those that fail.</summary>
    /// <returns>False if all clans of the page failed: an empty page would look like the end of the ranking.</returns>
    internal async Task<bool> LoadClans(Func<Clan, Task<Reply<Clan>>> load)
    {
        var wasEmpty = items.Count == 0;
        await Task.WhenAll(items.Append(userItem).OfType<Clan>().Distinct().ToList().Select(async clan =>
        {
            if (!(await load(clan)).Succeeded && items.Remove(clan) && clan == userItem)
                userItem = null;
        }));
        return wasEmpty || items.Count > 0;
    }
}
