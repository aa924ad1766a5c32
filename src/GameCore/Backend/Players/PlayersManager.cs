namespace Tarrowind.GameCore.Backend.Players;

/// <summary>
/// Reads players' records from the server, and writes the local player's game data, which the server passes on to other players.
/// Games derive from it to add fields of their own.
/// </summary>
public abstract class PlayersManager
{
    private const string WeeklyScoreKey = "core_weekly_score", WeeklySpheresKey = "core_weekly_spheres",
        SpheresKey = "core_spheres", SubscriptionKey = "subscription_id", JoinTokenKey = "clan_join_token",
        ActiveBadgeKey = "active_badge", BadgesKey = "badge_list";

    public ServerPlayer CreateServerPlayer(JSONNode player)
    {
        var record = CreateInstance();
        UpdatePlayer(record, player);
        return record;
    }

    /// <summary>Updates a record from the server's data. Ignores the local player, whom the game knows better.</summary>
    public void UpdatePlayer(IPlayer record, JSONNode player)
    {
        if (player.IsAbsent() || record is not ServerPlayer serverPlayer)
            return;
        serverPlayer.Read(player);
        UpdateGameDataInServerPlayer(serverPlayer, player["data"]);
    }

    public virtual JSONNode GenerateGameData(LocalPlayer player)
    {
        var data = JSONNode.Object();
        data[WeeklyScoreKey] = player.WeeklyScore;
        data[WeeklySpheresKey] = player.WeeklySpheres;
        if (player.SubscriptionId != null)
            data[SubscriptionKey] = player.SubscriptionId;
        if (player.ClanJoinToken != null)
            data[JoinTokenKey] = player.ClanJoinToken;
        if (player.ActiveBadge != null)
            data[ActiveBadgeKey] = player.ActiveBadge.ToJson();
        data[BadgesKey] = JSONNode.Object();
        foreach (var badge in player.UnlockedBadges)
            data[BadgesKey][badge.Id] = badge.ToJson();
        if (player.Spheres != 0)
            data[SpheresKey] = player.Spheres;
        return data;
    }

    protected abstract ServerPlayer CreateInstance();

    protected virtual void UpdateGameDataInServerPlayer(ServerPlayer record, JSONNode data)
    {
        record.WeeklyScore = data[WeeklyScoreKey].GetDoubleOrDefault(record.WeeklyScore);
        record.SubscriptionId = data[SubscriptionKey].GetStringOrDefault(record.SubscriptionId);
        record.Spheres = data[SpheresKey].GetLongOrDefault(record.Spheres);
        record.WeeklySpheres = data[WeeklySpheresKey].GetLongOrDefault(record.WeeklySpheres);
        record.ClanJoinToken = data[JoinTokenKey].GetStringOrDefault(record.ClanJoinToken);
        record.ActiveBadge = new ActiveBadge(data[ActiveBadgeKey]);
        var badges = data[BadgesKey];
        record.UnlockedBadges = [.. badges.Names.Select(id => new PlayerBadge(id, badges[id]))];
    }
}
