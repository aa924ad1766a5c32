namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>
/// A tap on a platform sends the selected defender there, or else the commandant, if the tower or its defender needs him. The
/// first tap queues the platform; the queue's own taps then set him off.
/// </summary>
public sealed class BattlePlatformClickSystem(BattleWorld world, TutorialManager tutorialManager) : ISystem
{
    private readonly Filter platforms = world.Filter<BattlePlatform>().With<Clicked>().Without<Deferred>();
    private readonly Filter selectedUnits = world.Filter<WallUnit>().With<Selected>()
        .Without<ComingBack>().Without<AssignedToPlatform>();

    private readonly Filter unitsOnPlatforms = world.Filter<WallUnit>().With<AssignedToPlatform>();
    private readonly Filter commandants = world.Filter<Commandant>().With<Inventory>();
    private readonly Filter battleFinished = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!battleFinished.IsEmpty)
            return;

        foreach (var platform in platforms)
        {
            world.Del<Clicked>(platform);
            if (SendUnit(platform) || commandants.IsEmpty || !tutorialManager.IsCommandantMovePermitted())
                continue;
            var commandant = commandants.First;
            if (NeedsCommandant(platform))
                SendCommandant(commandant, platform);
            // Its need has passed while it waited for its turn. It would keep all behind it waiting.
            else if (!IsBusy(commandant))
                world.RemoveFromSequencing(platform, ref world.Get<Sequence>(commandant));
        }
    }

    private bool SendUnit(Entity platform)
    {
        if (selectedUnits.IsEmpty || world.Has<HasAssignedUnit>(platform) || world.Has<Queued>(platform)
            || world.Has<Destroying>(platform) || world.Has<Fire>(platform))
            return false;

        var unit = selectedUnits.First;
        world.Del<Selected>(unit);
        world.SendToPlatform(unit, platform);
        return true;
    }

    private bool NeedsCommandant(Entity platform)
    {
        if (world.Has<PreparesDestroy>(platform))
            return false;
        if (!world.Has<HasAssignedUnit>(platform))
            return world.Has<Destroying>(platform) || world.Has<Fire>(platform);
        return world.HasOpenRequest(world.FindUnit(unitsOnPlatforms, world.Get<BattlePlatform>(platform).platformId));
    }

    private void SendCommandant(Entity commandant, Entity platform)
    {
        var data = world.Get<BattlePlatform>(platform);
        if (world.Has<Fire>(platform))
            world.Add<JumpAnim>(platform);
        if (!world.Has<Queued>(platform))
        {
            if (!world.TryGet<StandOnPlatform>(commandant, out var stands) || stands.platformId != data.platformId)
                world.AddToSequencing(platform, ref world.Get<Sequence>(commandant));
            return;
        }

        if (IsBusy(commandant))
            return;
        world.Send(commandant, data.platformId, data.unitPosition + new Vector3(20, 0, 0));
        world.Set(commandant, new SuppliesItem { platformId = data.platformId });
        world.Del<NoRequests>(commandant);
        if (world.Has<Destroying>(platform))
            world.Add<JumpAnim>(platform);
    }

    private bool IsBusy(Entity commandant) => world.Has<WaitsFinish>(commandant) || world.Has<ExecutesCommand>(commandant)
        || world.Has<ProducesItem>(commandant) || world.Has<MovesToPosition>(commandant);
}
