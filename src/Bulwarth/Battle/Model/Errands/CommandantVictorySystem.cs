/*
 * Puts Stopped on the commandant in every run while a won BattleFinish exists;
 * CommandantStoppingSystem removes the marker and does the halting.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Commandants;

/// <summary>Halts the commandant when the battle is won.</summary>
public sealed class CommandantVictorySystem(BattleWorld world) : ISystem
{
    private readonly Filter victories = world.Filter<BattleFinish>().With<BattleWon>(), commandants = world.Filter<Commandant>();

    public void Run()
    {
        if (!victories.IsEmpty)
            world.AddToAll<Stopped>(commandants);
    }
}
