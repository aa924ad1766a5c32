namespace Tarrowind.Engine.Interface;

/// <summary>Places content in a larger rectangle. X and Y are the fractions of the free space to its left and below it.</summary>
public readonly record struct Align(float X, float Y)
{
    public static readonly Align Left = new(0, 0.5f), Center = new(0.5f, 0.5f), Right = new(1, 0.5f);
    public static readonly Align TopLeft = new(0, 1), Top = new(0.5f, 1), TopRight = new(1, 1);

    /// <summary>Where the lower left corner of content of this size goes.</summary>
    public Vector2 Place(Vector2 content, Vector2 room) => (room - content) * new Vector2(X, Y);
}
