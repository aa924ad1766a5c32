/*
 * Keeps one entity with the chances of a magician and a thrower; the archer's chance isn't stored,
 * but is whatever the two leave up to 1. Run draws a kind when that entity has no UnitType.
 * SpawnWallUnitSystem uses the kind up by deleting the UnitType, which causes the next draw.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Picks the next defender's kind at random. That kind then becomes less likely, the others more.</summary>
public sealed class GenerateNextUnitTypeSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, IRandomizer random) : ISystem
{
    private readonly Filter undecided = world.Filter<UnitTypeGenerator>().Without<UnitType>();

    public void Initialize()
    {
        var kinds = 0;
        foreach (var kind in config.collections.units)
            if (kind.unlockLevel <= saveState.Wave)
                kinds++;
        world.Set(world.NewEntityWithId(), new UnitTypeGenerator
        {
            magicianProbability = IsLocked(WallUnitType.Magician) ? 0 : 1f / kinds,
            throwerProbability = IsLocked(WallUnitType.Thrower) ? 0 : 1f / kinds,
        });
    }

    public void Run()
    {
        foreach (var generator in undecided)
            world.Set(generator, new UnitType { type = Draw(ref world.Get<UnitTypeGenerator>(generator)) });
    }

    private WallUnitType Draw(ref UnitTypeGenerator generator)
    {
        // References into the component, so that the changed chances last until the next draw.
        ref var magician = ref generator.magicianProbability;
        ref var thrower = ref generator.throwerProbability;
        var drawn = random.Range(0f, 1f);
        if (drawn < magician)
        {
            // The second step adds half of the already halved chance. From 1/3 each, the magician
            // falls to 1/6 and the thrower rises to 5/12, which leaves 5/12 for the archer.
            magician /= 2;
            if (!IsLocked(WallUnitType.Thrower))
                thrower += magician / 2;
            return WallUnitType.Magician;
        }

        if (drawn < magician + thrower)
        {
            thrower /= 2;
            if (!IsLocked(WallUnitType.Magician))
                magician += thrower / 2;
            return WallUnitType.Thrower;
        }

        // Half of the archer's share goes to the other kinds, if they're unlocked.
        var given = (1 - thrower - magician) / 2;
        var hasMagicians = !IsLocked(WallUnitType.Magician);
        var hasThrowers = !IsLocked(WallUnitType.Thrower);
        // From 1/3 each, given is 1/6: magician and thrower rise to 5/12, and the archer falls to
        // 1/6. With only one other kind, that kind gets all of it.
        if (hasMagicians)
            magician += hasThrowers ? given / 2 : given;
        if (hasThrowers)
            thrower += hasMagicians ? given / 2 : given;
        return WallUnitType.Archer;
    }

    private bool IsLocked(WallUnitType kind) => saveState.Wave < config.Unit(kind).unlockLevel;
}
