/*
 * Moves the commandant in tests without searching for a path. Run first answers taps on platforms,
 * which may give him a route, and then replaces each route with a movement to its final point.
 * Taps come first so that a route they create can be followed in the same call.
 */
using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>Takes the commandant straight to where he is sent, until the rules do so themselves.</summary>
internal sealed class StraightPaths(BattleWorld world)
{
    private readonly Filter tappedPlatforms = world.Filter<BattlePlatform>().With<Clicked>();
    private readonly Filter sent = world.Filter<Commandant>().With<Route>();
    private readonly Filter commandants = world.Filter<Commandant>();

    public void Run()
    {
        foreach (var platform in tappedPlatforms)
            AnswerTap(platform, commandants.First);
        foreach (var commandant in sent)
        {
            // The route is read before it is deleted; its destinationId has to travel along, so
            // that the arrival can be matched to the place.
            var route = world.Get<Route>(commandant);
            world.Set(commandant, new MovesToPosition { points = [route.finishPoint], destinationId = route.destinationId });
            world.Del<Route>(commandant);
        }
    }

    private void AnswerTap(Entity platform, Entity commandant)
    {
        // The tap is used up in any case, even if the commandant is busy. A platform not yet
        // queued joins his sequence, which is passed by reference because it changes. A queued one
        // sends him off, but only if he stands idle.
        world.Del<Clicked>(platform);
        if (!world.Has<Queued>(platform))
        {
            world.AddToSequencing(platform, ref world.Get<Sequence>(commandant));
        }
        else if (!world.Has<ExecutesCommand>(commandant) && world.Stands(commandant))
        {
            var place = world.Get<BattlePlatform>(platform);
            // He aims 20 to the right of the unit position, so he does not stop where the defender
            // stands. Placement already names the goal when he sets out.
            world.Set(commandant, new Route
            {
                destinationId = place.platformId,
                finishPoint = place.unitPosition + new Vector3(20, 0, 0),
            });
            world.Add<ExecutesCommand>(commandant);
            world.Set(commandant, new SuppliesItem { platformId = place.platformId });
            world.Set(commandant, new Placement { placeId = place.platformId });
        }
    }
}
