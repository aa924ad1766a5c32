namespace Tarrowind.Engine.Interface;

/// <summary>Keeps its proportions and is as large as its parent lets it be.</summary>
/// <param name="ratio">Width divided by height.</param>
public sealed class AspectKeeper(float ratio) : Widget
{
    /// <summary>Covers the whole parent and hangs over its edges, as a background does, instead of staying inside.</summary>
    public bool Covers { get; init; }

    protected internal override float MeasureHeight(float width) => width / ratio;

    protected override Vector2 SizeIn(Vector2 parent)
    {
        var isLimitedByWidth = parent.X < parent.Y * ratio;
        return isLimitedByWidth != Covers ? new Vector2(parent.X, parent.X / ratio) : new Vector2(parent.Y * ratio, parent.Y);
    }
}
