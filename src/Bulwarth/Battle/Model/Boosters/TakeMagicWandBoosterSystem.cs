namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>Hands the magic wand that the player has just used to the commandant, who waves it in the same run.</summary>
public sealed class TakeMagicWandBoosterSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>().Without<MagicWandBooster>();

    public void Initialize() => world.CreateButton(BoosterType.MagicWand);

    public void Run() => world.TakeBooster<MagicWandBooster>(state, BoosterType.MagicWand, commandants);
}

internal static class InstantBoosters
{
    /// <summary>The entity behind a booster's button: the button shows its stock and clicks it.</summary>
    public static void CreateButton(this BattleWorld world, BoosterType type) =>
        world.Set(world.NewEntityWithId(), new Components.Booster.Booster { type = type });

    public static void TakeBooster<T>(this BattleWorld world, BattleState state, BoosterType type, Filter commandants)
        where T : struct
    {
        if (state.instantBooster != type)
            return;
        foreach (var commandant in commandants)
        {
            world.Add<T>(commandant);
            // The first booster of the list is none that is used in battle, so it stands for "nothing asked for".
            state.instantBooster = BoosterType.SuperSpeed;
        }
    }
}
