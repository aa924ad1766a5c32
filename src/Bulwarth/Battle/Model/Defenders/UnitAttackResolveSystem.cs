namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Allows every defender with a platform to attack.</summary>
public sealed class UnitAttackResolveSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>();

    public void Run() => world.AddToAll<CanAttack>(units);
}
