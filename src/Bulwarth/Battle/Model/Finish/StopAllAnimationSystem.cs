using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Enemies;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Freezes all figures in the run that pauses the battle, and frees them in the first one after the pause.</summary>
public sealed class StopAllAnimationSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter defenders = world.Filter<WallUnit>(), commandants = world.Filter<Commandant>(),
        enemies = world.Filter<Enemy>(), frozen = world.Filter<AnimationStop>();

    public void Run()
    {
        if (state.battlePaused.Value)
        {
            world.AddToAll<AnimationStop>(defenders);
            world.AddToAll<AnimationStop>(commandants);
            world.AddToAll<AnimationStop>(enemies);
        }
        else if (!frozen.IsEmpty)
        {
            world.DelFromAll<AnimationStop>(frozen);
        }
    }
}
