namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>
/// Gives each enemy at the wall a spot of its own, so that they do not overlap. One whose spot is taken stays a rank behind, and
/// moves up when it is free. This only changes the picture: for the rules they all stand at the wall.
/// </summary>
public sealed class EnemyRanks
{
    private const int MostRanks = 7;

    /// <summary>How far before the wall an enemy picks a spot.</summary>
    private const float Approach = MostRanks * Depth;

    /// <summary>From one rank to the next, and the height of a row in which two would cover each other.</summary>
    private const float Depth = 30, RowHeight = 27;

    /// <summary>Where an enemy would be hidden by a boss, measured from the boss's feet.</summary>
    private static readonly Rect behindBoss = new(-48, 0, 120, 62);

    private readonly List<(EnemyUnitController Enemy, Vector2 Goal, Vector2 Spot)> taken = [];
    private readonly Dictionary<EnemyUnitController, Vector2> bosses = [];

    /// <summary>The x beyond which the enemy is not shown.</summary>
    /// <param name="goal">Where the rules let it stop.</param>
    /// <param name="x">Where they have it now.</param>
    public float LimitOf(EnemyUnitController enemy, Vector2 goal, float x)
    {
        var index = IndexOf(enemy);
        if (index >= 0)
            return taken[index].Spot.X;
        if (goal.X - x > Approach)
            return goal.X;
        taken.Add((enemy, goal, FirstFreeSpot(enemy, goal)));
        return taken[^1].Spot.X;
    }

    /// <summary>The same for a shooter, who takes no rank and only keeps clear of bosses.</summary>
    public float LimitOfShooter(Vector2 goal)
    {
        while (IsHidden(goal))
            goal.X -= Depth / 2;
        return goal.X;
    }

    /// <summary>A boss takes no rank. As it comes near its goal, those whom it would hide there fall back.</summary>
    public void MakeRoom(EnemyUnitController boss, Vector2 goal, float x)
    {
        if (goal.X - x > Depth || !bosses.TryAdd(boss, goal))
            return;
        for (var i = 0; i < taken.Count; i++)
            if (taken[i] is var (other, _, spot) && IsHidden(spot))
                taken[i] = taken[i] with { Spot = FirstFreeSpot(other, taken[i].Goal) };
    }

    /// <summary>The enemy has fallen or is blown away: those behind step up.</summary>
    public void Release(EnemyUnitController enemy)
    {
        var index = IndexOf(enemy);
        if (index >= 0)
            taken.RemoveAt(index);
        else if (!bosses.Remove(enemy))
            return;
        for (var i = 0; i < taken.Count; i++)
        {
            var (other, goal, spot) = taken[i];
            var free = FirstFreeSpot(other, goal);
            if (free.X > spot.X)
                taken[i] = (other, goal, free);
        }
    }

    private Vector2 FirstFreeSpot(EnemyUnitController enemy, Vector2 spot)
    {
        for (var rank = 1; rank < MostRanks && !IsFree(spot, enemy); rank++)
            spot.X -= Depth;
        return spot;
    }

    private bool IsFree(Vector2 spot, EnemyUnitController enemy)
    {
        foreach (var (other, _, place) in taken)
            if (other != enemy && MathF.Abs(place.Y - spot.Y) < RowHeight && MathF.Abs(place.X - spot.X) < Depth - 1)
                return false;
        return !IsHidden(spot);
    }

    private bool IsHidden(Vector2 spot)
    {
        foreach (var feet in bosses.Values)
            if (behindBoss.Contains(spot - feet))
                return true;
        return false;
    }

    private int IndexOf(EnemyUnitController enemy)
    {
        for (var i = 0; i < taken.Count; i++)
            if (taken[i].Enemy == enemy)
                return i;
        return -1;
    }
}
