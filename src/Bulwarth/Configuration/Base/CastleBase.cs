namespace Tarrowind.Bulwarth.Configuration.Base;

public sealed class CastleBase(ConfigNode json) : BaseEntity(json)
{
    /// <summary>This castle opens when the player reaches this wave of the previous castle.</summary>
    public readonly int unlockLevel = json["unlock_wave"].Int();

    public readonly bool hasFires = json["has_fires"].Bool();

    /// <summary>How likely a defender is to ask for each item.</summary>
    public readonly float ammoRequestProb = json["requires_ammo_prob"].Float(),
        healRequestProb = json["requires_heal_prob"].Float(),
        waterRequestProb = json["requires_water_prob"].Float(),
        magicHealRequestProb = json["requires_magic_heal_prob"].Float();

    public readonly int maxRequestingUnits = json["max_requesting_units"].Int();
    public readonly TimingBase reqItemTimings = new(json["wait_item_timing"].Record());

    public readonly float commandantSpawnX = json["commandant_spawn_x"].Float(),
        commandantSpawnY = json["commandant_spawn_y"].Float();

    /// <summary>Ids of the platforms that aren't built yet in the castle's first waves.</summary>
    public readonly long[] deferredTowers = json["deferred_towers"].Array(platform => (long)platform.Int(), []);

    /// <summary>The waves that bring the deferred towers, the well and fires, counted from 1 in this castle.</summary>
    public readonly int deferTowersWave = json["defer_towers_until"].Int(0),
        wellUnlockWave = json["well_unlock"].Int(0),
        fireUnlockWave = json["fire_unlock"].Int(0);

    public readonly CurrencyAmount moneyCapacity = json["money_capacity"].Double(0);
    public readonly long timeToFill = json["time_to_fill"].Long(0);
}

/// <summary>For how many seconds a request is green, then yellow, then red.</summary>
public sealed class TimingBase(ConfigNode json)
{
    public readonly float[] ammo = json["ammo"].Filled().Array(seconds => seconds.Float(), []),
        water = json["water"].Filled().Array(seconds => seconds.Float(), []),
        magicHeal = json["magic_heal"].Filled().Array(seconds => seconds.Float(), []);
}
