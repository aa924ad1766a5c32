namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Lets the commandant draw water.</summary>
public sealed class WellItemProductionSystem(BattleWorld world, Yard yard)
    : AttendedProductionSystem<Well, WaterItem>(world, yard);
