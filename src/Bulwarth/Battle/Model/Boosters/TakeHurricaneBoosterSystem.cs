namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// Gives the commandant the hurricane that the player has just used. <see cref="UseHurricaneBoosterSystem"/> applies it in the
/// same tick.
/// </summary>
public sealed class TakeHurricaneBoosterSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>().Without<HurricaneBooster>();

    public void Initialize() => world.CreateButton(BoosterType.Hurricane);

    public void Run() => world.TakeBooster<HurricaneBooster>(state, BoosterType.Hurricane, commandants);
}
