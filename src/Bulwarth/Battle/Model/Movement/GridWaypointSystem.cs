/*
 * Turns each Route into a MovesToPosition that UnitMoveSystem then walks. Two grids hold the open
 * tiles: the commandant's is computed once in Initialize, the defenders' again whenever the set of
 * ruins changes. That check comes before the routes are handled, so defenders are planned on the
 * current grid.
 */
using Tarrowind.Engine.Paths;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Movements;

/// <summary>
/// Finds paths for the commandant and the defenders. All of them avoid towers that aren't built yet; defenders also avoid
/// ruins.
/// </summary>
public sealed class GridWaypointSystem(BattleWorld world, GridConfigurationData data) : ISystem
{
    /// <summary>The size of a tower, in tiles from its middle.</summary>
    private const int TowerRadius = 3;

    /// <summary>
    /// A unit that is still walking is left out, so its new Route waits until the present walk has
    /// ended.
    /// </summary>
    private readonly Filter routesUnit = world.Filter<Route>().With<Position>().Without<MovesToPosition>();
    private readonly Filter unbuilt = world.Filter<BattlePlatform>().With<Deferred>();
    private readonly Filter ruins = world.Filter<BattlePlatform>().With<Destroying>().Without<PreparesDestroy>();
    private readonly Grid commandantGrid = new(data.Area, data.TileSize), defenderGrid = new(data.Area, data.TileSize);
    private readonly List<Vector2> path = [];
    /// <summary>
    /// The ruins that the defenders' grid was last computed with. Empty at first, so the first Run
    /// with a ruin recomputes.
    /// </summary>
    private readonly List<Entity> closed = [];

    public void Initialize()
    {
        Recompute(commandantGrid);
        Recompute(defenderGrid);
    }

    public void Run()
    {
        if (RuinsChanged())
            Recompute(defenderGrid);
        foreach (var unit in routesUnit)
        {
            var route = world.Get<Route>(unit);
            var grid = world.Has<WallUnit>(unit) ? defenderGrid : commandantGrid;
            // The empty history matters: UnitMoveSystem records reached points only in a list that
            // exists, and WallUnitInterruptMoveSystem needs them for the way back.
            world.Set(unit, new MovesToPosition
            {
                points = FindWay(grid, world.Get<Position>(unit).position, route.finishPoint),
                history = [],
                destinationId = route.destinationId,
            });
            world.Del<Route>(unit);
        }
    }

    /// <summary>The path's turning points and its end.</summary>
    private List<Vector3> FindWay(Grid grid, Vector3 from, Vector3 to)
    {
        List<Vector3> way = [];
        // Keeps a point only where the step into it differs from the step out of it. Steps (10, 0)
        // and (10, 0) differ by 0, so the point is dropped; (10, 0) and (0, 10) give 200, so it
        // stays. Without a path, the way is just the straight line to the end.
        if (grid.FindPath(new Vector2(from.X, from.Y), new Vector2(to.X, to.Y), path))
            for (var i = 1; i < path.Count - 1; i++)
                if (Vector2.DistanceSquared(path[i] - path[i - 1], path[i + 1] - path[i]) > 1)
                    way.Add(new Vector3(path[i], 0));
        way.Add(to);
        return way;
    }

    private bool RuinsChanged()
    {
        // Equal counts are not enough: with A and B closed and B and C in ruins, both counts are
        // 2, but C is missing from the closed ones.
        var isSame = ruins.Count == closed.Count;
        foreach (var ruin in ruins)
            isSame &= closed.Contains(ruin);
        if (isSame)
            return false;

        closed.Clear();
        foreach (var ruin in ruins)
            closed.Add(ruin);
        return true;
    }

    private void Recompute(Grid grid)
    {
        grid.Recompute(point => data.Obstacles.Any(obstacle => obstacle.Contains(point)));
        foreach (var platform in unbuilt)
            Close(grid, platform);
        // Reads the stored list and not the filter, so RuinsChanged must have updated it before.
        if (grid == defenderGrid)
            foreach (var ruin in closed)
                Close(grid, ruin);
    }

    private void Close(Grid grid, Entity platform)
    {
        var position = world.Get<BattlePlatform>(platform).unitPosition;
        var middle = grid.At(new Vector2(position.X, position.Y));
        grid[middle] = false;
        foreach (var tile in grid.Around(middle, TowerRadius))
            grid[tile] = false;
    }
}
