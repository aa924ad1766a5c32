/*
 * Reads artifacts and their effects from configuration nodes. An artifact doesn't hold its effects
 * but lists their ids, so one effect can serve several artifacts.
 */
namespace Tarrowind.Bulwarth.Configuration.Base;

public sealed class ArtifactBase(ConfigNode json) : BaseEntity(json)
{
    /// <summary>
    /// Must be a number that ArtifactSlotType defines, as the cast doesn't check it.
    /// </summary>
    public readonly ArtifactSlotType slotType = (ArtifactSlotType)json["slot_type"].Int();
    public readonly int rarity = json["rarity"].Int();
    public readonly int kind = json["kind"].Int();

    /// <summary>Ids of the artifact's effects in <see cref="Collections.artifactStats"/>.</summary>
    public readonly IReadOnlyList<int> stats = json["stats"].Array(stat => stat.Int());
}

public sealed class ArtifactStatBase(ConfigNode json) : BaseEntity(json)
{
    /// <summary>
    /// Cast in the same way, so StatType's numbers must match the configuration.
    /// </summary>
    public readonly StatType statType = (StatType)json["type"].Int();
    public readonly float power = json["power"].Float();
    public readonly string name = json["name"].Text();
}
