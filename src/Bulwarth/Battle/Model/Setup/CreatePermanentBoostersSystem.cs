/*
 * Turns each chosen booster into a component on the commandant, takes one from the player's stock
 * and records it as used. The commandant and his Movable must exist before this runs.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Uses up the boosters that the player has chosen for this battle.</summary>
public sealed class CreatePermanentBoostersSystem(
    BattleWorld world, BattleState state, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>();

    public void Initialize()
    {
        foreach (var booster in state.permanentBoosters)
        {
            switch (booster)
            {
                case BoosterType.SuperProduction:
                    world.Add<SuperProductionBooster>(commandants.First);
                    break;
                case BoosterType.SuperDamage:
                    world.Add<SuperDamageBooster>(commandants.First);
                    break;
                case BoosterType.SuperSpeed:
                    world.Add<SuperSpeedBooster>(commandants.First);
                    // Multiplies the speed that already includes the artifacts: 5 with a
                    // multiplier of 1.5 becomes 7.5.
                    world.Get<Movable>(commandants.First).moveSpeed *= config.Booster(booster).multiplier;
                    break;
                default:
                    // Goes on to the next booster, so one without an effect here is neither
                    // deducted nor recorded as used.
                    continue;
            }

            saveState.IncrementBooster(booster, -1);
            state.usedBoosters.Add(booster);
        }

        // Empties the whole choice, including boosters that were passed over.
        state.permanentBoosters.Clear();
    }
}
