namespace Tarrowind.Engine.Interface;

/// <summary>Places its active children in rows of equal cells, from the upper left corner.</summary>
/// <param name="columns">Cells in a row.</param>
/// <param name="cell">The size that every child gets.</param>
/// <param name="spacing">Space between two cells, in both directions.</param>
public sealed class Tiling(int columns, Vector2 cell, float spacing) : Widget
{
    /// <summary>Number of cells in use.</summary>
    public int Count { get; private set; }

    protected internal override float MeasureWidth() => columns * (cell.X + spacing) - spacing;

    protected internal override float MeasureHeight(float width) =>
        MathF.Max(0, (Count + columns - 1) / columns * (cell.Y + spacing) - spacing);

    protected internal override float MeasureLeastWidth() => MeasureWidth();

    protected internal override float MeasureLeastHeight(float width) => MeasureHeight(width);

    protected override void ChildChanged()
    {
        Count = 0;
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Widget { Active: true } child)
                continue;

            var (row, column) = Math.DivRem(Count++, columns);
            var middle = new Vector2(column, row) * (cell + new Vector2(spacing)) + cell / 2;
            child.Anchor = Anchor.TopLeft.Astride;
            child.Size = cell;
            child.Position = middle with { Y = -middle.Y };
        }

        base.ChildChanged();
    }
}
