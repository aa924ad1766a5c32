/*
 * Raises the trophy count in the tick of a tap; a trophy whose time runs out dies without being
 * counted.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class TrophySystem(BattleWorld world, BattleState state, GameConfiguration config) : ISystem
{
    private readonly Filter trophies = world.Filter<Trophy>().Without<Dead>();

    public void Run()
    {
        foreach (var trophy in trophies)
            if (world.IsPickedUp(trophy, config.data.killTrophy.time))
                state.trophyCount++;
    }
}
