namespace Tarrowind.Bulwarth.Battle.Model.Systems.Commandants;

/// <summary>Halts the commandant where he is and ends his errand.</summary>
public sealed class CommandantStoppingSystem(BattleWorld world) : ISystem
{
    private const long BetweenPlaces = -1;

    private readonly Filter stopped = world.Filter<Commandant>().With<Stopped>();

    public void Run()
    {
        foreach (var commandant in stopped)
        {
            // Removes the order to halt even if he's standing: it would end his next errand.
            world.Del<Stopped>(commandant);
            if (world.Has<MovesToPosition>(commandant) || IsAboutToSetOut(commandant))
                Halt(commandant);
        }
    }

    /// <summary>Whether the commandant has a route but no path yet. False if a new order came after the one to halt.</summary>
    private bool IsAboutToSetOut(Entity commandant) => world.Has<Route>(commandant) && !world.Has<ExecutesCommand>(commandant);

    private void Halt(Entity commandant)
    {
        world.Get<Placement>(commandant).placeId = BetweenPlaces;
        world.Del<Route>(commandant);
        world.Del<MovesToPosition>(commandant);
        world.Del<MovingDirection>(commandant);
        world.EndErrand(commandant);
    }
}
