using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Opens the store when the player has tapped a booster that has run out.</summary>
public sealed class StoreAlertViewSystem(BattleWorld world, BattleScreenSystem screens) : ISystem
{
    private readonly Filter requested = world.Filter<Store>().With<OpenRequest>();

    public void Run()
    {
        foreach (var store in requested)
        {
            world.Del<OpenRequest>(store);
            screens.ShowStoreScreen();
        }
    }
}
