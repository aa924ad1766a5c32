namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>Shows on the booster buttons how many the player has left.</summary>
public sealed class UpdateBoosterAmountSystem(BattleWorld world, BattleSaveState saveState) : ISystem
{
    private readonly Filter buttons = world.Filter<Components.Booster.Booster>();

    public void Run()
    {
        foreach (var button in buttons)
            world.Get<Amount>(button).value = saveState.GetBoosterAmount(world.Get<Components.Booster.Booster>(button).type);
    }
}
