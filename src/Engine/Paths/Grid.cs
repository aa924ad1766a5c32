namespace Tarrowind.Engine.Paths;

/// <summary>One square of a grid.</summary>
public readonly record struct Tile(int X, int Y);

/// <summary>Square tiles, walkable or blocked, and the shortest paths across them.</summary>
public sealed class Grid
{
    private const float Diagonal = 1.41421356f;

    /// <summary>Added for each turn, as the path with the fewest turns looks most natural among equally long ones.</summary>
    private const float TurnCost = 0.01f;

    private static readonly (int X, int Y, float Length)[] steps =
    [
        (1, 0, 1), (0, 1, 1), (-1, 0, 1), (0, -1, 1),
        (1, 1, Diagonal), (-1, 1, Diagonal), (-1, -1, Diagonal), (1, -1, Diagonal),
    ];

    private readonly Rect area;
    private readonly float tileSize;
    private readonly bool[] blocked;

    // What the search knows about each tile; valid only where "seen" is the number of the current search.
    private readonly int[] seen, from;
    private readonly float[] way;
    private readonly PriorityQueue<int, (float Estimate, int Order)> open = new();
    private int search;

    public Grid(Rect area, float tileSize)
    {
        this.area = area;
        this.tileSize = tileSize;
        Columns = (int)MathF.Ceiling(area.Width / tileSize);
        Rows = (int)MathF.Ceiling(area.Height / tileSize);
        blocked = new bool[Columns * Rows];
        seen = new int[blocked.Length];
        from = new int[blocked.Length];
        way = new float[blocked.Length];
    }

    public int Columns { get; }

    public int Rows { get; }

    /// <summary>Whether the tile is walkable. Tiles beyond the edge never are, and writing them changes nothing.</summary>
    public bool this[Tile tile]
    {
        get => Contains(tile) && !blocked[Index(tile)];
        set
        {
            if (Contains(tile))
                blocked[Index(tile)] = !value;
        }
    }

    /// <summary>The tile under a point; the nearest one for points outside.</summary>
    public Tile At(Vector2 point) => new(
        Math.Clamp((int)MathF.Floor((point.X - area.X) / tileSize), 0, Columns - 1),
        Math.Clamp((int)MathF.Floor((point.Y - area.Y) / tileSize), 0, Rows - 1));

    public Vector2 CenterOf(Tile tile) => new(area.X + (tile.X + 0.5f) * tileSize, area.Y + (tile.Y + 0.5f) * tileSize);

    /// <summary>All tiles up to this many steps away, diagonal ones included, without the tile itself.</summary>
    public IEnumerable<Tile> Around(Tile tile, int radius)
    {
        for (var y = tile.Y - radius; y <= tile.Y + radius; y++)
            for (var x = tile.X - radius; x <= tile.X + radius; x++)
                if (new Tile(x, y) is var near && near != tile && Contains(near))
                    yield return near;
    }

    /// <summary>Updates all tiles: each is blocked if its centre is.</summary>
    public void Recompute(Func<Vector2, bool> isBlocked)
    {
        for (var y = 0; y < Rows; y++)
            for (var x = 0; x < Columns; x++)
                blocked[y * Columns + x] = isBlocked(CenterOf(new Tile(x, y)));
    }

    /// <summary>
    /// Finds the shortest path, as tile centres with start and end included. False if there is none. It may start on a blocked
    /// tile, to get off it, but never cuts the corner of one.
    /// </summary>
    public bool FindPath(Vector2 start, Vector2 end, List<Vector2> path)
    {
        path.Clear();
        var first = At(start);
        var last = At(end);
        if (!this[last] && first != last)
            return false;

        search++;
        open.Clear();
        Reach(Index(first), -1, 0, last);
        while (open.TryDequeue(out var at, out _))
        {
            if (at == Index(last))
            {
                for (; at >= 0; at = from[at])
                    path.Add(CenterOf(TileOf(at)));
                path.Reverse();
                return true;
            }

            var tile = TileOf(at);
            foreach (var (x, y, length) in steps)
            {
                var next = new Tile(tile.X + x, tile.Y + y);
                if (!this[next] || x != 0 && y != 0 && !(this[tile with { X = next.X }] && this[tile with { Y = next.Y }]))
                    continue;
                var index = Index(next);
                var turns = from[at] >= 0 && index - at != at - from[at];
                var total = way[at] + length + (turns ? TurnCost : 0);
                if (seen[index] != search || total < way[index])
                    Reach(index, at, total, last);
            }
        }

        return false;
    }

    private void Reach(int index, int before, float length, Tile goal)
    {
        seen[index] = search;
        from[index] = before;
        way[index] = length;
        var tile = TileOf(index);
        var x = Math.Abs(tile.X - goal.X);
        var y = Math.Abs(tile.Y - goal.Y);
        // Of tiles with equal estimates, the latest usually goes first, as it tends to be nearer to the goal.
        open.Enqueue(index, (length + Math.Max(x, y) + (Diagonal - 1) * Math.Min(x, y), -open.Count));
    }

    private bool Contains(Tile tile) => (uint)tile.X < (uint)Columns && (uint)tile.Y < (uint)Rows;

    private int Index(Tile tile) => tile.Y * Columns + tile.X;

    private Tile TileOf(int index) => new(index % Columns, index / Columns);
}
