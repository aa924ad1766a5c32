/*
 * Checks path finding and tile arithmetic on small grids. The path test draws its field as text:
 * it opens and closes tiles by letter, asks for a path between the centres of S and E, draws the
 * points found back into the map and compares the pictures. A wrong way thus shows up as a
 * readable difference.
 */
using Tarrowind.Engine.Paths;

namespace Tarrowind.Engine.Tests.Paths;

public sealed class GridTests
{
    /// <summary>
    /// In the second map, the step from S down to the right is free. The next diagonal would brush
    /// the corner of the lower wall tile, so the way goes straight down first.
    /// </summary>
    [Theory]
    [InlineData("a straight way turns nowhere", "S...E", "S***E")]
    [InlineData("around a wall, without squeezing past its corners", """
        S.#.E
        ..#..
        .....
        """, """
        S.#.E
        .*#.*
        .***.
        """)]
    [InlineData("one can step off a closed tile but not end on one", "S..#E", null)]
    [InlineData("no way at all", """
        S#.
        ##E
        """, null)]
    public void Finds_the_shortest_way(string meaning, string map, string? expected)
    {
        var rows = map.Split('\n');
        var grid = new Grid(new Rect(0, 0, rows[0].Length * 10, rows.Length * 10), 10);
        Vector2 start = default, end = default;
        Each((tile, letter) =>
        {
            grid[tile] = letter != '#';
            if (letter == 'S')
                start = grid.CenterOf(tile);
            if (letter == 'E')
                end = grid.CenterOf(tile);
        });

        var path = new List<Vector2>();
        var found = grid.FindPath(start, end, path);

        Assert.True(found == (expected != null), meaning);
        if (expected == null)
            return;
        Assert.Equal((start, end), (path[0], path[^1]));
        var drawn = rows.Select(row => row.ToCharArray()).ToArray();
        // The ends are left out so that S and E stay readable.
        foreach (var point in path[1..^1])
            drawn[rows.Length - 1 - grid.At(point).Y][grid.At(point).X] = '*';
        Assert.Equal(expected, string.Join('\n', drawn.Select(row => new string(row))));

        void Each(Action<Tile, char> call)
        {
            // The first line of text is the top of the field and gets the highest y: in a map of
            // three lines, y is 2.
            for (var y = 0; y < rows.Length; y++)
                for (var x = 0; x < rows[y].Length; x++)
                    call(new Tile(x, rows.Length - 1 - y), rows[y][x]);
        }
    }

    [Fact]
    public void Neighbours_and_points_beyond_the_edge_stay_on_the_field()
    {
        var grid = new Grid(new Rect(100, 50, 60, 40), 10);

        // The field has 6 by 4 tiles. A point beyond it is moved to the nearest edge tile, here
        // column 0 and row 3.
        Assert.Equal(new Tile(0, 3), grid.At(new Vector2(-500, 500)));
        Assert.Equal(new Vector2(105, 55), grid.CenterOf(new Tile(0, 0)));
        Assert.Equal(8, grid.Around(new Tile(2, 2), 1).Count());
        // A corner tile has only 3 of the 8 neighbours on the field.
        Assert.Equal(3, grid.Around(new Tile(0, 0), 1).Count());
        // Reading a tile off the field is allowed and counts as closed.
        Assert.False(grid[new Tile(-1, 0)]);
    }
}
