/*
 * Keeps a badge's state in memory and converts type and level to and from JSON; the id and
 * progress are left out, so a subclass must override both methods to store them.
 */
namespace Tarrowind.GameCore.Adapters;

/// <summary>The progress of a player or a clan with one badge.</summary>
public abstract class BaseBadge(string id) : IBadge
{
    public const string TypeKey = "tp", LevelKey = "lvl";

    public string Id => id;

    public BadgeType Type { get; set; }

    public int Level { get; set; }

    public double CurrentProgressValue { get; set; }

    public bool Achieved => Level > 0;

    public virtual void FromJson(JSONNode node)
    {
        Type = (BadgeType)node[TypeKey].AsInt();
        Level = node[LevelKey].AsInt();
    }

    /// <summary>
    /// The type is stored as its number, ByBuy as 2, so renumbering the enum would misread stored
    /// badges.
    /// </summary>
    public virtual JSONNode ToJson() => JSONNode.Of((TypeKey, (int)Type), (LevelKey, Level));
}
