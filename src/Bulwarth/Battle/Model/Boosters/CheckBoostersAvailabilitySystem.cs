using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// Unblocks a booster's button if the player owns the booster or has reached the wave that unlocks it. If none is left, a tap
/// opens the store.
/// </summary>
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
            if (stock > 0 || saveState.Wave >= config.Booster(world.Get<Components.Booster.Booster>(button).type).unlockWave)
                world.Del<Blocked>(button);
            if (stock <= 0 && world.Has<Clicked>(button) && !world.Has<Blocked>(button))
            {
                world.Del<Clicked>(button);
                world.Add<OpenRequest>(stores.First);
            }
        }
    }
}
