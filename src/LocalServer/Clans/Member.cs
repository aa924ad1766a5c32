namespace Tarrowind.LocalServer.Clans;

internal enum Role
{
    Applicant,
    Member,
    Moderator,
    Administrator,
}

/// <summary>A row of the view <c>member_records</c>: a player's membership of a clan, or their application.</summary>
internal sealed class Member
{
    public string PlayerId { get; init; } = "";
    public long ClanId { get; init; }
    public Role Role { get; set; }
    public long Joined { get; set; }
    public long LastOnline { get; set; }
    public double Score { get; set; }

    /// <summary>The total that the player last reported.</summary>
    public long Spheres { get; set; }

    /// <summary>The id of the newest chat item that the player has read.</summary>
    public long LastRead { get; set; }

    public long GiftCount { get; set; }
    public long Given { get; set; }
    public long Requested { get; set; }
    public bool AcceptsPushes { get; init; }
    public long BattleId { get; init; } = -1;
    public double BattleStartScore { get; init; }
    public double BattleScore { get; init; }

    public JsonObject ToJson() => new()
    {
        ["player_id"] = PlayerId,
        ["clan_id"] = ClanId.AsText(),
        ["role"] = (int)Role,
        ["date_clan_join"] = Joined,
        ["last_online_date"] = LastOnline,
        ["score"] = Score,
        ["donation_count"] = GiftCount,
        ["donations_given"] = Given,
        ["donations_requested"] = Requested,
        ["accept_pushes"] = AcceptsPushes,
        ["battle_id"] = BattleId,
        ["battle_start_score"] = BattleStartScore,
        ["battle_score"] = BattleScore,
    };
}
