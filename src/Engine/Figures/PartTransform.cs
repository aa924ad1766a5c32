namespace Tarrowind.Engine.Figures;

/// <summary>How a part differs from the drawing. It turns and grows about its pivot.</summary>
/// <param name="Turn">Degrees, counter-clockwise.</param>
/// <param name="Move">Units, y up.</param>
/// <param name="Size">Factors for width and height.</param>
internal readonly record struct PartTransform(float Turn, Vector2 Move, Vector2 Size, float Alpha)
{
    public static readonly PartTransform AsDrawn = new(0, Vector2.Zero, Vector2.One, 1);

    public static PartTransform operator +(in PartTransform a, in PartTransform b) =>
        new(a.Turn + b.Turn, a.Move + b.Move, a.Size + b.Size, a.Alpha + b.Alpha);

    public static PartTransform operator *(in PartTransform transform, float part) =>
        new(transform.Turn * part, transform.Move * part, transform.Size * part, transform.Alpha * part);

    public static PartTransform Lerp(in PartTransform from, in PartTransform to, float part) => from * (1 - part) + to * part;

    /// <summary>The same transform, but at most half a turn from the other, so that blending takes the shorter way.</summary>
    public PartTransform Near(in PartTransform other) =>
        this with { Turn = other.Turn + MathF.IEEERemainder(Turn - other.Turn, 360) };

    /// <summary>This movement applied on top of a stance.</summary>
    public PartTransform On(in PartTransform stance) =>
        new(stance.Turn + Turn, stance.Move + Move, stance.Size * Size, stance.Alpha * Alpha);
}
