namespace Tarrowind.Clans.Model.ResourceTransaction;

/// <summary>One of the player's own requests, with the donations waiting on the server.</summary>
public sealed class ClanResourceRequest(string id, JSONNode data)
{
    public readonly string id = id, requestId = data["request_id"].TextOr("");
    public readonly string requesterId = data["requester_id"].TextOr(""), clanId = data["clan_id"].TextOr("");
    public readonly long resourceId = data["resource_id"].AsLong(), expireDate = data["expires_in"].AsLong();
    public readonly double currentValue = data["cur_value"].AsDouble(), value = data["value"].AsDouble();
    public readonly IReadOnlyList<IncomingDonation> donations = [.. data["donations"].Select(IncomingDonation.FromJson)];
}

/// <param name="playerId">The donor.</param>
/// <param name="grabTime">When it was fetched from the server, in trusted time.</param>
public sealed record IncomingDonation(string id, string playerId, double value, int resourceType, long resourceId, long grabTime)
{
    public static IncomingDonation FromJson(JSONNode json) => new(
        json["donation_id"].TextOr(""), json["player_id"].TextOr(""), json["value"].AsDouble(),
        json["resource_type"].AsInt(), json["resource_id"].AsLong(), json["grab_time"].AsLong());

    public JSONNode ToJson() => JSONNode.Of(
        ("donation_id", id), ("player_id", playerId), ("value", value),
        ("resource_type", resourceType), ("resource_id", resourceId), ("grab_time", grabTime));
}

/// <param name="resourceCollected">Total given to the request so far, including this donation.</param>
public sealed record ResourceTransition(string requestId, double resourceCollected, int transitionPart);
