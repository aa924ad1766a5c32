namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

internal static class InstantBoosters
{
    /// <summary>The entity behind a booster's button, still closed: the button shows its stock and clicks it.</summary>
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
