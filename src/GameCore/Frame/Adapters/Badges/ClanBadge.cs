namespace Tarrowind.GameCore.Adapters;

/// <summary>Its progress is counted anew in every session and never written.</summary>
public sealed class ClanBadge(string id, int level = 0) : IBadge
{
    public const string TypeKey = "tp", LevelKey = "lvl";

    public string Id => id;

    public BadgeType Type { get; set; }

    public int Level { get; set; } = level;

    public double CurrentProgressValue { get; set; }

    public bool Achieved => Level > 0;

    public void FromJson(JSONNode node)
    {
        Type = (BadgeType)node[TypeKey].AsInt();
        Level = node[LevelKey].AsInt();
    }

    public JSONNode ToJson()
    {
        var node = JSONNode.Object();
        node[TypeKey] = (int)Type;
        node[LevelKey] = Level;
        return node;
    }
}
