namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Lets every defender who has a platform attack.</summary>
public sealed class UnitAttackResolveSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>();

    public void Run() => world.AddToAll<CanAttack>(units);
}
