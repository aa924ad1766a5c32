/*
 * Multiplies the defender's base damage by his platform, request and booster factors, so a single
 * factor of zero silences him completely.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

public static class DefenderDamage
{
    /// <summary>Damage with the current multipliers.</summary>
    public static float DamagePerSecond(this BattleWorld world, Entity unit) => world.Get<Combatant>(unit).dps
        * world.Get<UnitTowerAttackMultiplier>(unit).multValue
        * world.Get<UnitEndItemAttackMultiplier>(unit).multValue
        * world.Get<UnitBoosterAttackMultiplier>(unit).multValue;
}
