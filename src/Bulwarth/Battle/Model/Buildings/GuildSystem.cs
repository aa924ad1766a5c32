namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Opens the guild, which fills bottles for the magicians.</summary>
public sealed class GuildSystem(BattleWorld world, Yard yard) : ISystem
{
    private readonly Filter guilds = world.Filter<Guild>(), ammoRequests = world.Filter<RequiresAmmo>();
    private readonly int unlockWave = yard.UnlockWave(WallUnitType.Magician);

    public void Initialize()
    {
        var guild = yard.Build<Guild>(BuildingType.Guild);
        if (yard.TryOpen(guild, InventoryItemType.Bottles, unlockWave))
            world.Add<WaitsForPerformer>(guild);
    }

    public void Run()
    {
        yard.WaitForLesson(guilds, unlockWave, LessonStep.Magician);
        // An open request for ammunition unblocks the guild, even before its lesson.
        if (!ammoRequests.IsEmpty)
            world.DelFromAll<Blocked>(guilds);
    }
}
