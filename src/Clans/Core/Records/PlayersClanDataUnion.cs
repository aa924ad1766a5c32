/*
 * Resolves JSON that lists clans once and refers to them by index into a lookup from player id to
 * clan.
 */
namespace Tarrowind.Clans.Model;

/// <summary>What is needed to show a clan beside a player's name.</summary>
public sealed class ClanData(JSONNode json)
{
    public readonly string id = json["clan_id"].TextOr(""), title = json["title"].TextOr("");
    public readonly Icon icon = Icon.Build(json["icon"]);
}

/// <summary>The clans of a list of players.</summary>
public sealed class PlayersClanDataUnion
{
    private readonly Dictionary<string, ClanData?> clanByPlayerId = [];

    public ClanData? this[string playerId] => GetClanDataByPlayerId(playerId);

    /// <summary>
    /// Null both for a player missing from the last parsed reply and for one whose index matched no
    /// clan.
    /// </summary>
    public ClanData? GetClanDataByPlayerId(string playerId) => clanByPlayerId.GetValueOrDefault(playerId);

    public void ParseJson(JSONNode json)
    {
        Reset();
        var clans = json["clans"].Select(static clan => new ClanData(clan)).ToList();
        // Values are zero-based positions in clans: 1 picks the second, while -1 or one past the
        // end stores null.
        foreach (var playerId in json["relations"].Names)
            clanByPlayerId[playerId] = clans.ElementAtOrDefault(json["relations"][playerId].AsInt());
    }

    public void Reset() => clanByPlayerId.Clear();
}
