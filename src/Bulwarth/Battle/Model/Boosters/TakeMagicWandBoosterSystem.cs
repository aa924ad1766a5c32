namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// Gives the commandant the magic wand that the player has just used. <see cref="UseMagicWandBoosterSystem"/> applies it in the
/// same tick.
/// </summary>
public sealed class TakeMagicWandBoosterSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>().Without<MagicWandBooster>();

    public void Initialize() => world.CreateButton(BoosterType.MagicWand);

    public void Run() => world.TakeBooster<MagicWandBooster>(state, BoosterType.MagicWand, commandants);
}
