namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Begins the wave that introduces the second hand with two defenders who ask for different things.</summary>
public sealed class InventoryTutorialSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter emptyPlatforms = world.FreePlatforms();

    public void Initialize()
    {
        if (saveState.Wave != config.data.secondSlotUnlockWave)
            return;

        var placed = 0;
        foreach (var platform in emptyPlatforms)
        {
            world.SpawnUnitOn(platform);
            if (placed++ == 0)
            {
                world.Add<RequiresFirstAid>(platform);
                continue;
            }

            world.Set(platform, new RequiresAmmo { type = InventoryItemType.Arrows });
            break;
        }
    }
}
