namespace Tarrowind.Clans.Model.Tops;

/// <summary>The periods that there are tops of.</summary>
public static class TopPeriods
{
    public const string AllTime = "all_time", Weekly = "weekly", Daily = "daily";
}

/// <summary>
/// The best clans of a period. The server names only ids, places and scores; <see cref="LoadClans"/> gets the rest.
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

    /// <summary>Loads all clans side by side, and drops those of the page that cannot be had.</summary>
    internal Task LoadClans(Func<Clan, Task<Reply<Clan>>> load) =>
        Task.WhenAll(items.Append(userItem).OfType<Clan>().Distinct().ToList().Select(async clan =>
        {
            if (!(await load(clan)).Succeeded && items.Remove(clan) && clan == userItem)
                userItem = null;
        }));
}
