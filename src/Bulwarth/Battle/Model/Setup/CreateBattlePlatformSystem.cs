/*
 * Creates an entity for each configured platform before the battle, with its place, its castle and
 * a tower at full health. Platforms whose tower isn't due yet are created too, but carry Deferred
 * with the wave from which it stands, as worked out by BuiltFrom.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class CreateBattlePlatformSystem(
    BattleWorld world, GameConfiguration config, IReadOnlyDictionary<int, BattlePlatformData> platforms,
    IBattleSaveState saveState) : ISystem
{
    /// <summary>The deferred platform that is built three waves before all other deferred ones.</summary>
    private const long EarlyPlatform = 202;

    private const int EarlierBy = 3;

    public void Initialize()
    {
        foreach (var (id, data) in platforms)
        {
            var platform = world.NewEntityWithId();
            world.Set(platform, new BattlePlatform { platformId = id, unitPosition = data.UnitPosition });
            world.Set(platform, new Placement { placeId = id });
            if (data.SpecialUnitType != WallUnitType.None)
                world.Set(platform, new SpecialPlatform { unitType = data.SpecialUnitType });
            world.Set(platform, new Castle { id = saveState.Castle });
            var health = config.data.tower.health;
            world.Set(platform, new Health { startAmount = health, currentAmount = health });
            // The pattern always matches and only names the wave, so HasReached alone decides.
            if (BuiltFrom(id) is var wave && !saveState.HasReached(wave))
                world.Set(platform, new Deferred { builtFrom = wave });
        }
    }

    /// <summary>The wave of the castle in which a tower stands for the first time.</summary>
    private int BuiltFrom(long platform)
    {
        var castle = config.Castle(saveState);
        // With deferTowersWave at 10, platform 202 is built from wave 7 and the other deferred
        // ones from wave 10. Platform 202 gets its head start only if it's listed in
        // deferredTowers.
        return !castle.deferredTowers.Contains(platform) ? 1
            : platform == EarlyPlatform ? castle.deferTowersWave - EarlierBy
            : castle.deferTowersWave;
    }
}
