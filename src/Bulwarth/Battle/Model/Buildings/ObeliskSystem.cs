/*
 * Adds the obelisk, open at once and without ItemProducer, from its unlocking castle onwards.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

public sealed class ObeliskSystem(BattleWorld world, Yard yard) : ISystem
{
    public void Initialize()
    {
        if (yard.IsInThisCastle(BuildingType.Obelisk))
            world.Add<Building>(yard.Build<Obelisk>(BuildingType.Obelisk));
    }
}
