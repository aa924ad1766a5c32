using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

internal static class LootActions
{
    /// <summary>Seconds that loot stays visible after it was picked up.</summary>
    private const float ShownSeconds = 1;

    /// <summary>Ends a piece of loot when it's tapped or its time is up. True only in the tick of the tap.</summary>
    public static bool IsPickedUp(this BattleWorld world, Entity loot, float seconds)
    {
        if (world.Has<Clicked>(loot))
        {
            world.Del<Clicked>(loot);
            world.Add<TookForTask>(loot);
            world.Add<Dead>(loot);
            world.StartAction(loot, ShownSeconds);
            return true;
        }

        if (!world.Has<PerformsAction>(loot))
            world.StartAction(loot, seconds);
        else if (world.HasFinishedAction(loot))
            world.Add<Dead>(loot);
        return false;
    }
}
