namespace Tarrowind.Bulwarth.Configuration;

/// <summary>What all defenders have in common.</summary>
public sealed class WallUnitCommonBase(ConfigNode json)
{
    /// <summary>Factors on the damage of a defender who waits for an item: while he is green, yellow and red.</summary>
    public readonly float firstAttackMp = json["first_end_attack_mp"].Float(),
        midAttackMp = json["mid_end_attack_mp"].Float(),
        lastAttackMp = json["last_end_attack_mp"].Float();

    /// <summary>Factor on the speed of a defender who walks home without ammunition.</summary>
    public readonly float speedBackNoAmmoMp = json["speed_no_ammo_mp"].Float();

    /// <summary>Extra damage per second for every defender, by upgrade level.</summary>
    public readonly CastleUpgradeValuesBase[] addDps = json["additional_dps"].ByCastle();
}
