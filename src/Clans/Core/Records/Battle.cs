namespace Tarrowind.Clans.Events.ClanBattle;

/// <summary>A period in which some clans compete by score.</summary>
public sealed class Battle(long id)
{
    public readonly long id = id;

    /// <summary>Unix time, as is <see cref="EndDate"/>.</summary>
    public long StartDate { get; private set; }

    public long EndDate { get; private set; }

    /// <summary>The standings, best first.</summary>
    public IReadOnlyList<BattleClanData> ClansData { get; private set; } = [];

    /// <summary>The standings were requested after the end, so they are final.</summary>
    public bool FinalBattleDataWasLoaded { get; set; }

    public bool IsOnProcess(long time) => StartDate <= time && time <= EndDate;

    /// <returns>False if the data is absent or belongs to another battle.</returns>
    public bool FromJson(JSONNode json)
    {
        if (json.IsAbsent() || json["id"].AsLong() != id)
            return false;
        StartDate = json["start_date"].AsLong();
        EndDate = json["end_date"].AsLong();
        // Of clans with equal scores, the one that reached the score first leads.
        ClansData = [.. json["clans"].Where(static clan => !clan.IsAbsent()).Select(Newest)
            .OrderByDescending(static clan => clan.Score)
            .ThenBy(static clan => clan.UpdateTime)
            .ThenBy(static clan => clan.id, StringComparer.Ordinal)];
        return true;
    }

    private BattleClanData Newest(JSONNode json)
    {
        var told = new BattleClanData(json["id"].TextOr(""), json["score"].AsDouble(), json["time_upd"].AsLong());
        return ClansData.FirstOrDefault(held => held.id == told.id && held.UpdateTime > told.UpdateTime) ?? told;
    }
}

/// <summary>One clan's standing in a battle.</summary>
public sealed record BattleClanData(string id, double Score, long UpdateTime);
