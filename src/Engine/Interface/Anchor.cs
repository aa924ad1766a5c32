namespace Tarrowind.Engine.Interface;

/// <summary>
/// Ties a widget to its parent. Min and Max are the lower left and upper right corners of a rectangle in the parent. Pivot is a
/// point of the widget: it is put on the same point of that rectangle, and the widget turns about it. All are fractions.
/// </summary>
public readonly record struct Anchor(Vector2 Min, Vector2 Max, Vector2 Pivot)
{
    public static readonly Anchor BottomLeft = At(0, 0), Bottom = At(0.5f, 0), BottomRight = At(1, 0);
    public static readonly Anchor Left = At(0, 0.5f), Center = At(0.5f, 0.5f), Right = At(1, 0.5f);
    public static readonly Anchor TopLeft = At(0, 1), Top = At(0.5f, 1), TopRight = At(1, 1);

    /// <summary>As large as the parent.</summary>
    public static readonly Anchor Fill = new(Vector2.Zero, Vector2.One, new Vector2(0.5f, 0.5f));

    /// <summary>As wide as the parent, along its upper edge.</summary>
    public static readonly Anchor FillTop = new(new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
    public static readonly Anchor FillBottom = new(Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));

    /// <summary>As high as the parent, along its left edge.</summary>
    public static readonly Anchor FillLeft = new(Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
    public static readonly Anchor FillRight = new(new Vector2(1, 0), Vector2.One, new Vector2(1, 0.5f));

    /// <summary>Puts the widget's middle on the anchor point, so that it straddles the edge.</summary>
    public Anchor Astride => this with { Pivot = new Vector2(0.5f) };

    /// <summary>Puts this point of the widget on the same point of the parent, both as fractions from the lower left.</summary>
    public static Anchor At(float x, float y) => new(new Vector2(x, y), new Vector2(x, y), new Vector2(x, y));
}
