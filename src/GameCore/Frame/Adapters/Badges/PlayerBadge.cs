namespace Tarrowind.GameCore.Adapters;

public sealed class PlayerBadge(string id) : IBadge
{
    public const string TypeKey = "tp", LevelKey = "lvl", CurrentProgressKey = "crrntprgrss";

    public PlayerBadge(string id, JSONNode node) : this(id) => FromJson(node);

    public string Id => id;

    public BadgeType Type { get; set; }

    public int Level { get; set; }

    public double CurrentProgressValue { get; set; }

    public bool Achieved => Level > 0;

    public void FromJson(JSONNode node)
    {
        Type = (BadgeType)node[TypeKey].AsInt();
        Level = node[LevelKey].AsInt();
        CurrentProgressValue = node[CurrentProgressKey].AsDouble();
    }

    public JSONNode ToJson()
    {
        var node = JSONNode.Object();
        node[TypeKey] = (int)Type;
        node[LevelKey] = Level;
        node[CurrentProgressKey] = CurrentProgressValue;
        return node;
    }
}
