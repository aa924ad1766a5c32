/*
 * Extends a badge's JSON with the player's current progress, read and written under one shared key
 * after the base class has done its part.
 */
namespace Tarrowind.GameCore.Adapters;

public sealed class PlayerBadge(string id) : BaseBadge(id)
{
    public const string CurrentProgressKey = "crrntprgrss";

    public PlayerBadge(string id, JSONNode node) : this(id) => FromJson(node);

    public override void FromJson(JSONNode node)
    {
        base.FromJson(node);
        CurrentProgressValue = node[CurrentProgressKey].AsDouble();
    }

    public override JSONNode ToJson()
    {
        var node = base.ToJson();
        node[CurrentProgressKey] = CurrentProgressValue;
        return node;
    }
}
