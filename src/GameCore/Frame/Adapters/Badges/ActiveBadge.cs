namespace Tarrowind.GameCore.Adapters;

/// <summary>The badge beside a player's name.</summary>
public sealed class ActiveBadge(string? id, int level)
{
    public ActiveBadge(JSONNode node) : this(null, 0) => FromJson(node);

    /// <summary>Null or empty when the player wears none.</summary>
    public string? Id { get; private set; } = id;

    public int Level { get; private set; } = level;

    /// <summary>Changes nothing if the node is absent.</summary>
    public void FromJson(JSONNode node)
    {
        if (node.IsAbsent())
            return;
        Id = node["id"].GetStringOrDefault(null);
        Level = node["level"].AsInt();
    }

    public JSONNode ToJson() => JSONNode.Of(("id", Id ?? ""), ("level", Level));
}
