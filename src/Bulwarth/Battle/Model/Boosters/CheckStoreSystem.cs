using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Makes the entity on which the rules ask for the store. Like every screen, the store pauses the battle.</summary>
public sealed class CheckStoreSystem(BattleWorld world) : ISystem
{
    public void Initialize() => world.Add<Store>(world.NewEntityWithId());
}
