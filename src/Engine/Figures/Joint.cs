namespace Tarrowind.Engine.Figures;

/// <summary>How far a part is moved out of its drawn place, about its pivot.</summary>
/// <param name="Turn">Degrees, counter-clockwise.</param>
/// <param name="Move">Units, y up.</param>
/// <param name="Size">Factors for width and height.</param>
internal readonly record struct Joint(float Turn, Vector2 Move, Vector2 Size, float Alpha)
{
    public static readonly Joint AsDrawn = new(0, Vector2.Zero, Vector2.One, 1);

    public static Joint operator +(in Joint a, in Joint b) =>
        new(a.Turn + b.Turn, a.Move + b.Move, a.Size + b.Size, a.Alpha + b.Alpha);

    public static Joint operator *(in Joint joint, float part) =>
        new(joint.Turn * part, joint.Move * part, joint.Size * part, joint.Alpha * part);

    public static Joint Lerp(in Joint from, in Joint to, float part) => from * (1 - part) + to * part;

    /// <summary>The same, but without whole turns between it and the other.</summary>
    public Joint Near(in Joint other) => this with { Turn = other.Turn + MathF.IEEERemainder(Turn - other.Turn, 360) };

    /// <summary>This movement applied on top of a stance.</summary>
    public Joint On(in Joint stance) =>
        new(stance.Turn + Turn, stance.Move + Move, stance.Size * Size, stance.Alpha * Alpha);
}
