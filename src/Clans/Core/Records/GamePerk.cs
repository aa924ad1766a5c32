namespace Tarrowind.Clans.Model.Perks;

/// <summary>A clan's level in one of the game's perks.</summary>
public sealed record GamePerk(long id, int level)
{
    public static IReadOnlyList<GamePerk> ListOf(JSONNode perks) =>
        [.. perks.Select(static perk => new GamePerk(perk["perk_id"].AsLong(), perk["level"].AsInt()))];

    public JSONNode ToJson() => JSONNode.Of(("perk_id", id), ("level", level));
}

public sealed class GetPerksAndSpheresAnswer(JSONNode data)
{
    public readonly int availablePerksCount = data["available_perks"].AsInt(), maxPerkLevel = data["max_level"].AsInt();
    public readonly long spheresCount = data["spheres_count"].AsLong(), maxSpheresCount = data["spheres_for_perk"].AsLong();
}

public sealed class LevelUpPerkAnswer(JSONNode data)
{
    /// <summary>All perks of the clan, not just the one that was levelled up.</summary>
    public IReadOnlyList<GamePerk> ActivePerks { get; } = GamePerk.ListOf(data["perks"]);
}
