/*
 * Converts server replies into typed answers about score updates, clan membership and the player's
 * overview. The JSON is read during construction, and parts that a reply lacks or that don't apply
 * stay null.
 */
namespace Tarrowind.Clans.Model;

public sealed record UpdateScoreAnswer(bool scoreUpdated, double clanScore);

/// <summary>Whether a player is in a clan and, if not, why.</summary>
public sealed class ClanUserAnswer
{
    public readonly UserStatus status;
    public readonly ClanUser? user;
    public readonly string? clanTitle, kickerId;
    public readonly Icon? clanIcon;

    public ClanUserAnswer(JSONNode data)
    {
        // The status decides which other fields are filled. The cast checks no range: an undefined
        // number matches no branch below and leaves them null.
        status = (UserStatus)data["state"].AsInt();
        if (status == UserStatus.InClan)
            user = new ClanUser(data["clan_user"]);
        if (status is UserStatus.Kicked or UserStatus.Left or UserStatus.ClanDisbanded)
            clanTitle = data["clan_title"].TextOr("");
        // A player who left has a clan title but neither kicker nor icon. Null means that the
        // status has no such detail; an empty text means that the reply omitted it.
        if (status is UserStatus.Kicked or UserStatus.ClanDisbanded)
        {
            kickerId = data["kicked_by"].TextOr("");
            clanIcon = Icon.Build(data["clan_icon"]);
        }
    }
}

/// <summary>An overview of the player's clan: unread messages, donations, battle and perks.</summary>
public sealed class PlayerMainInfo(JSONNode data)
{
    /// <summary>Id of the newest chat item that the player has read.</summary>
    public readonly long lastEntry = data["last_entry"].AsLong();

    public readonly long unread = data["unread"].AsLong(), donationsAmount = data["amount_donations"].AsLong();
    /// <summary>
    /// The default -1 keeps a missing time distinct from 0.
    /// </summary>
    public readonly long nextBattleTime = data["next_battle_time"].GetLongOrDefault(-1);
    public readonly bool haveBattle = data["have_battle"].AsBool();
    public readonly JSONNode? events = data.Has("events") ? data["events"] : null;

    /// <summary>
    /// Null without "top", so a missing reward isn't mistaken for place 0.
    /// </summary>
    public readonly ClanTop? clanTop =
        data.Has("top") ? new ClanTop(data["top"]["date_reward"].AsLong(), data["top"]["place_reward"].AsInt()) : null;

    public IReadOnlyList<long> GivenResources { get; } = [.. data["given_resources"].Select(static id => id.AsLong())];

    public IReadOnlyList<GamePerk> ActivePerks { get; } = GamePerk.ListOf(data["perks"]);
}

public readonly record struct ClanTop(long rewardDate, int rewardPlace);
