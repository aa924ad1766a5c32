using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>Blocks boosters whose wave has not come, and opens the store for those of which none is left.</summary>
public sealed class CheckBoostersAvailabilitySystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState)
    : ISystem
{
    private readonly Filter stores = world.Filter<Store>();
    private readonly Filter buttons = world.Filter<Components.Booster.Booster>();

    public void Run()
    {
        foreach (var button in buttons)
        {
            var stock = world.Get<Amount>(button).value;
            var booster = config.Booster(world.Get<Components.Booster.Booster>(button).type);
            if (saveState.Wave < booster.unlockWave && stock <= 0)
            {
                world.Add<Blocked>(button);
            }
            else if (world.Has<Clicked>(button) && stock <= 0)
            {
                world.Del<Clicked>(button);
                world.Add<OpenRequest>(stores.First);
            }
        }
    }
}
