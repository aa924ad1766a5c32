namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

internal static class InstantBoosters
{
    /// <summary>Creates the entity for a booster's button, blocked at first. It holds the stock and gets the taps.</summary>
    public static void CreateButton(this BattleWorld world, BoosterType type)
    {
        var button = world.NewEntityWithId();
        world.Set(button, new Components.Booster.Booster { type = type });
        world.Add<Amount>(button);
        world.Add<Blocked>(button);
    }

    public static void TakeBooster<T>(this BattleWorld world, BattleState state, BoosterType type, Filter commandants)
        where T : struct
    {
        if (state.instantBooster != type)
            return;
        foreach (var commandant in commandants)
        {
            world.Add<T>(commandant);
            // Super speed is chosen before a battle and never used in one, so here it stands for "none".
            state.instantBooster = BoosterType.SuperSpeed;
        }
    }
}
