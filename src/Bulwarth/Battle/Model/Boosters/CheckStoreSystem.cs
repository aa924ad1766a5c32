using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Creates the entity that carries requests to open the store.</summary>
public sealed class CheckStoreSystem(BattleWorld world) : ISystem
{
    public void Initialize() => world.Add<Store>(world.NewEntityWithId());
}
