using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Movements;

/// <summary>Makes the pause button work. Whoever closes the pause screen lets the battle go on.</summary>
public sealed class PauseSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter tapped = world.Filter<Pause>().With<Clicked>();

    public void Initialize() => world.Add<Pause>(world.NewEntityWithId());

    public void Run()
    {
        if (tapped.IsEmpty)
            return;
        world.DelFromAll<Clicked>(tapped);
        state.battlePaused.Value = true;
    }
}
