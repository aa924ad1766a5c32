/*
 * Handles the taps first, then the platform whose turn it is. A tap goes to the selected defender
 * if he can take the platform, otherwise into the commandant's queue. The commandant sets off only
 * from the second loop, when he is idle and the tutorial permits it, and the need is checked again
 * there because it may have passed while the platform was queued.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>
/// A tap on a platform sends the selected defender there. If none can go, it queues the platform for the commandant, but only if
/// he's needed there.
/// </summary>
public sealed class BattlePlatformClickSystem(BattleWorld world, TutorialManager tutorialManager) : ISystem
{
    private readonly Filter tapped = world.Filter<BattlePlatform>().With<Clicked>().Without<Deferred>();
    private readonly Filter next = world.Filter<BattlePlatform>().With<HasTurn>(), free = world.FreePlatforms();
    /// <summary>
    /// A defender who has a platform or is walking home can be selected, but can't be sent.
    /// </summary>
    private readonly Filter selectedUnits = world.Filter<WallUnit>().With<Selected>()
        .Without<ComingBack>().Without<AssignedToPlatform>();

    private readonly Filter unitsOnPlatforms = world.Filter<WallUnit>().With<AssignedToPlatform>();
    private readonly Filter commandants = world.Filter<Commandant>().With<Inventory>();
    private readonly Filter battleFinished = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!battleFinished.IsEmpty)
            return;

        var commandant = commandants.First;
        var isPermitted = tutorialManager.IsCommandantMovePermitted();
        foreach (var platform in tapped)
        {
            // The tap is used up whatever comes of it, so it can't act again in the next tick.
            world.Del<Clicked>(platform);
            // The order counts: the defender is tried first, even while the tutorial holds the
            // commandant back. A platform where the commandant already stands isn't queued.
            if (!SendUnit(platform) && isPermitted && NeedsCommandant(platform) && !StandsOn(platform, commandant))
                world.AddToSequencing(platform, commandant);
        }

        if (!isPermitted || IsBusy(commandant))
            return;
        foreach (var platform in next)
        {
            if (NeedsCommandant(platform))
                SendCommandant(commandant, platform);
            // The platform no longer needs the commandant, and would hold up the rest of the queue.
            else
                world.RemoveFromSequencing(platform, ref world.Get<Sequence>(commandant));
        }
    }

    private bool SendUnit(Entity platform)
    {
        // A queued platform is refused even if it is free, since the commandant is due there.
        if (selectedUnits.IsEmpty || !free.Contains(platform) || world.Has<Queued>(platform))
            return false;

        var unit = selectedUnits.First;
        world.Del<Selected>(unit);
        world.SendToPlatform(unit, platform);
        return true;
    }

    /// <summary>
    /// With a defender, only his open request counts; without one, only ruin or fire. A platform
    /// that is preparing its destruction never needs the commandant.
    /// </summary>
    private bool NeedsCommandant(Entity platform)
    {
        if (world.Has<PreparesDestroy>(platform))
            return false;
        if (!world.Has<HasAssignedUnit>(platform))
            return world.Has<Destroying>(platform) || world.Has<Fire>(platform);
        return world.HasOpenRequest(world.FindUnit(unitsOnPlatforms, world.Get<BattlePlatform>(platform).platformId));
    }

    private bool StandsOn(Entity platform, Entity commandant) => world.TryGet<StandOnPlatform>(commandant, out var stands)
        && stands.platformId == world.Get<BattlePlatform>(platform).platformId;

    private void SendCommandant(Entity commandant, Entity platform)
    {
        var data = world.Get<BattlePlatform>(platform);
        // The commandant stops 20 to the right of the platform's position and defenders 20 to the
        // left: for x = 100, at 120 and 80.
        world.Send(commandant, data.platformId, data.unitPosition + new Vector3(20, 0, 0));
        // On arrival UnitMoveSystem turns this into StandOnPlatform, which StandsOn reads.
        world.Set(commandant, new SuppliesItem { platformId = data.platformId });
        world.Del<NoRequests>(commandant);
        if (world.Has<Destroying>(platform) || world.Has<Fire>(platform))
            world.Add<JumpAnim>(platform);
    }

    private bool IsBusy(Entity commandant) => world.Has<WaitsFinish>(commandant) || world.Has<ExecutesCommand>(commandant)
        || world.Has<ProducesItem>(commandant);
}
