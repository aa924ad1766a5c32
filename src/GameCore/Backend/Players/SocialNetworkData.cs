namespace Tarrowind.GameCore.Backend.Players;

/// <summary>A player's account on a social network.</summary>
public sealed record SocialNetworkData(string? Network, string? Id)
{
    public SocialNetworkData(JSONNode node) : this(node["network"].Text, node["soc_id"].Text) { }

    // The first SDK of .NET 10 warns without the casts.
    public JSONNode ToJson() => JSONNode.Of(("network", (JSONNode)Network), ("soc_id", (JSONNode)Id));
}
