using Tarrowind.Bulwarth.Battle.Model.Components.Store;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Pauses the battle once its store has opened.</summary>
public sealed class CheckStoreSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter opened = world.Filter<Store>().With<Opened>();

    public void Initialize() => world.Add<Store>(world.NewEntityWithId());

    public void Run()
    {
        if (opened.IsEmpty)
            return;
        world.Del<Opened>(opened.First);
        state.battlePaused.Value = true;
    }
}
