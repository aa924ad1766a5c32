namespace Tarrowind.Clans.Model;

/// <summary>A member or applicant of a clan. Their name and picture are in their profile.</summary>
public sealed class ClanUser
{
    public const string IdKey = "player_id";

    public ClanUser(JSONNode userData) => FromJson(userData);

    public string Id { get; private set; } = "";

    public string ClanId { get; private set; } = "";

    public ClanRole Role { get; private set; }

    /// <summary>Unix time, as is <see cref="JoinDate"/>.</summary>
    public long OnlineDate { get; private set; }

    public long JoinDate { get; private set; }

    public double Score { get; internal set; }

    public ulong DonationCount { get; private set; }

    public long DonationsGiven { get; private set; }

    public long DonationsRequested { get; private set; }

    public bool PushesEnabled { get; set; }

    /// <summary>Id of the member's battle, which may be over; -1 for none.</summary>
    public long BattleId { get; private set; } = -1;

    public double BattleStartScore { get; private set; }

    public double BattleScore { get; private set; }

    public static int SortById(ClanUser x, ClanUser y) => string.CompareOrdinal(x.Id, y.Id);

    /// <summary>Best first. Ties are broken by id, or they could swap ranks with every reload.</summary>
    public static int SortByScore(ClanUser x, ClanUser y) => x.Score == y.Score ? SortById(x, y) : y.Score.CompareTo(x.Score);

    public static int SortByBattleScore(ClanUser x, ClanUser y) =>
        x.BattleScore == y.BattleScore ? SortById(x, y) : y.BattleScore.CompareTo(x.BattleScore);

    /// <summary>Missing fields keep their values, except for the battle's, which are reset.</summary>
    public void FromJson(JSONNode userData)
    {
        if (userData.IsAbsent())
            return;
        Id = userData[IdKey].TextOr(Id);
        ClanId = userData["clan_id"].TextOr(ClanId);
        Role = (ClanRole)userData["role"].GetIntOrDefault((int)Role);
        OnlineDate = userData["last_online_date"].GetLongOrDefault(OnlineDate);
        JoinDate = userData["date_clan_join"].GetLongOrDefault(JoinDate);
        Score = userData["score"].GetDoubleOrDefault(Score);
        DonationCount = userData["donation_count"].GetULongOrDefault(DonationCount);
        DonationsGiven = userData["donations_given"].GetLongOrDefault(DonationsGiven);
        DonationsRequested = userData["donations_requested"].GetLongOrDefault(DonationsRequested);
        PushesEnabled = userData["accept_pushes"].GetBoolOrDefault(PushesEnabled);
        BattleId = userData["battle_id"].GetLongOrDefault(-1);
        BattleStartScore = userData["battle_start_score"].AsDouble();
        BattleScore = userData["battle_score"].AsDouble();
    }

    public void Promote() => Role = Role.Promote();

    public void Demote() => Role = Role.Demote();
}
