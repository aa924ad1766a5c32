/*
 * Creates the castle's wall at full health, which depends on the castle and its upgraded wall
 * level.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class CreateWallSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, IUpgradingState upgrades, ArtifactManager artifacts)
    : ISystem
{
    public void Initialize()
    {
        var castle = saveState.Castle;
        // The artifact value is added as a fraction: 200 with a bonus of 0.1 becomes 220.
        var health = config.data.wall.health.At(castle, upgrades.GetStorageByKey(castle).WallLevel)
            * (1 + artifacts.GetValueForStat(StatType.WallHealth));

        var wall = world.NewEntityWithId();
        world.Add<Wall>(wall);
        world.Set(wall, new Castle { id = castle });
        world.Set(wall, new Health { startAmount = health, currentAmount = health });
    }
}
