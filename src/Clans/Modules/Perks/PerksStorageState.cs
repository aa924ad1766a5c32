using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Model.Perks;

public sealed class PerksStorageConfig(JSONNode json)
{
    /// <summary>Seconds; at least 10, so that the server isn't asked all the time.</summary>
    public readonly long validateInterval = Math.Max(json["validate_interval"].AsLong(), 10);

    public readonly PDouble perksResetCost = json["perks_reset_cost"].AsDouble();
    public readonly long defaultMaxSpheres = json["default_max_spheres"].AsLong();
}

/// <summary>The game's perks.</summary>
public sealed class PerkCache(IReadOnlyList<PerkData> perks)
{
    public readonly IReadOnlyList<PerkData> perks = perks;

    public PerkData? FindById(long id) => perks.FirstOrDefault(perk => perk.Id == id);
}

/// <summary>The clan's perks and points as last loaded from the server.</summary>
public sealed class PerksStorageState(PerksStorageConfig config, Func<long> now)
{
    private long maxSpheres;

    public event Block? ActivePerksUpdated;

    public event Block<bool>? ScoreValidated;

    public PerkCache PerkCache { get; internal set; } = new([]);

    /// <summary>Missing perks are at level 0.</summary>
    public IReadOnlyList<GamePerk> ActivePerks { get; private set; } = [];

    /// <summary>Points to spend.</summary>
    public long Perks { get; private set; }

    public long MaxPerkLevel { get; private set; }

    /// <summary>Gathered towards the next point, which requires <see cref="MaxSpheres"/>.</summary>
    public long Spheres { get; private set; }

    public long MaxSpheres => maxSpheres != 0 ? maxSpheres : config.defaultMaxSpheres;

    public bool IsNeedValidate => now() > InvalidateTime;

    /// <summary>The player's spheres are known to have been gathered for this clan.</summary>
    public bool IsScoreValidated
    {
        get;
        internal set
        {
            field = value;
            ScoreValidated.SafeInvoke(value);
        }
    }

    internal long InvalidateTime { get; set; }

    /// <summary>Identifies the membership for which the player's spheres were gathered.</summary>
    internal string? LastScoredToken { get; set; }

    /// <summary>Returns the perk at level 0 if the clan hasn't raised it.</summary>
    public GamePerk PerkOf(long id) => ActivePerks.FirstOrDefault(perk => perk.id == id) ?? new GamePerk(id, 0);

    public void UpdateActivePerks(IEnumerable<GamePerk>? perks)
    {
        ActivePerks = [.. perks ?? []];
        ActivePerksUpdated.SafeInvoke();
    }

    internal void UpdatePerksAndSpheres(long perks, long maxPerkLevel, long spheres, long spheresForPerk)
    {
        Perks = perks;
        MaxPerkLevel = maxPerkLevel;
        Spheres = spheres;
        maxSpheres = spheresForPerk;
    }

    internal JSONNode ToJson()
    {
        var json = JSONNode.Of(
            ("inv_tm", InvalidateTime),
            ("actv_prk", JSONNode.Array(ActivePerks.Select(static perk => perk.ToJson()))),
            ("prk", Perks), ("mx_prk_lvl", MaxPerkLevel), ("sphr", Spheres), ("mxsphr", MaxSpheres));
        if (!string.IsNullOrEmpty(LastScoredToken))
            json["lst_scrd_tkn"] = LastScoredToken;
        return json;
    }

    internal void FromJson(JSONNode json)
    {
        InvalidateTime = json["inv_tm"].AsLong();
        LastScoredToken = json["lst_scrd_tkn"].GetStringOrDefault(null);
        ActivePerks = GamePerk.ListOf(json["actv_prk"]);
        UpdatePerksAndSpheres(json["prk"].AsLong(), json["mx_prk_lvl"].AsLong(), json["sphr"].AsLong(), json["mxsphr"].AsLong());
    }
}
