namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>
/// Decides when a tower next breaks or catches fire, and which one. Once all towers are intact, waits for a random time. If a
/// tower is broken or burning by then, starts over, so that trouble never hits a second one.
/// </summary>
internal sealed class TowerTrouble<TSelector>(BattleWorld world, GameConfiguration config, IRandomizer random)
    where TSelector : struct
{
    private readonly Filter selectors = world.Filter<TSelector>();
    private readonly Filter burning = world.Filter<BattlePlatform>().With<Fire>();
    private readonly Filter broken = world.Filter<BattlePlatform>().With<Destroying>();
    private readonly List<Entity> candidates = [];

    public void Begin() => world.Add<TSelector>(world.NewEntityWithId());

    public bool IsDue()
    {
        if (selectors.IsEmpty)
            return false;

        var selector = selectors.First;
        var isQuiet = burning.IsEmpty && broken.IsEmpty;
        if (!world.Has<PerformsAction>(selector))
        {
            if (isQuiet)
                world.StartAction(selector, random.Range(config.data.wall.minFireStart, config.data.wall.maxFireStart));
            return false;
        }

        if (!world.HasFinishedAction(selector))
            return false;
        if (!isQuiet)
            world.EndAction(selector);
        return isQuiet;
    }

    /// <summary>Picks a random tower, a preferred one if there is any. Spares towers made for one kind of defender.</summary>
    /// <returns>None when no tower qualifies; the trouble then stays due.</returns>
    public Entity Choose(Filter platforms, Func<Entity, bool>? isPreferred = null)
    {
        candidates.Clear();
        foreach (var platform in platforms)
            if (!world.TryGet<SpecialPlatform>(platform, out var special) || special.unitType == WallUnitType.None)
                candidates.Add(platform);
        if (isPreferred != null && candidates.Exists(platform => isPreferred(platform)))
            candidates.RemoveAll(platform => !isPreferred(platform));
        if (candidates.Count == 0)
            return Entity.None;

        world.EndAction(selectors.First);
        return candidates[random.Range(0, candidates.Count)];
    }
}
