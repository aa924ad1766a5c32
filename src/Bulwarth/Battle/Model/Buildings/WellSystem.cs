namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Opens the well, or locks it until its wave in this castle has come.</summary>
public sealed class WellSystem(BattleWorld world, Yard yard, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    public void Initialize()
    {
        if (!yard.IsInThisCastle(BuildingType.Well))
            return;
        var well = yard.Build<Well>(BuildingType.Well);
        var unlockWave = config.Castle(saveState).wellUnlockWave;
        if (saveState.HasReached(unlockWave))
            world.Add<Building>(well);
        else
            world.Set(well, new Locked { untilWave = unlockWave });
    }
}
