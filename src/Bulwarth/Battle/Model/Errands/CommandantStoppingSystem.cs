using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Production;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Commandants;

/// <summary>Halts the commandant where he is, and with that ends his errand.</summary>
public sealed class CommandantStoppingSystem(BattleWorld world) : ISystem
{
    private const long BetweenPlaces = -1;

    private readonly Filter stopped = world.Filter<Commandant>().With<Stopped>();

    public void Run()
    {
        foreach (var commandant in stopped)
        {
            // Also from one who stands, or it would end his next errand.
            world.Del<Stopped>(commandant);
            if (world.Has<MovesToPosition>(commandant))
            {
                world.Get<Placement>(commandant).placeId = BetweenPlaces;
                world.Del<MovesToPosition>(commandant);
                world.Del<MovingDirection>(commandant);
                world.Del<ExecutesCommand>(commandant);
                world.Del<ProducesItem>(commandant);
            }
            else if (!world.Has<ExecutesCommand>(commandant))
            {
                // He was about to set out.
                world.Del<Route>(commandant);
            }
        }
    }
}
