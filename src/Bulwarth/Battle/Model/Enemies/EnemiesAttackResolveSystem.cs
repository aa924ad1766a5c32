namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Lets enemies that have reached the wall attack it.</summary>
public sealed class EnemiesAttackResolveSystem(BattleWorld world) : ISystem
{
    private readonly Filter arrived = world.Filter<Enemy>().With<Ready>().With<OnPosition>();

    public void Run() => world.AddToAll<CanAttack>(arrived);
}
