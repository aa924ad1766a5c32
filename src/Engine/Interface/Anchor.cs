namespace Tarrowind.Engine.Interface;

/// <summary>
/// Where a widget hangs in its parent: the corners Min and Max as parts of the parent's size, and the widget's own Pivot,
/// the point that is placed there and about which it turns.
/// </summary>
public readonly record struct Anchor(Vector2 Min, Vector2 Max, Vector2 Pivot)
{
    public static readonly Anchor BottomLeft = At(0, 0), Bottom = At(0.5f, 0), BottomRight = At(1, 0);
    public static readonly Anchor Left = At(0, 0.5f), Center = At(0.5f, 0.5f), Right = At(1, 0.5f);
    public static readonly Anchor TopLeft = At(0, 1), Top = At(0.5f, 1), TopRight = At(1, 1);

    /// <summary>As large as the parent.</summary>
    public static readonly Anchor Fill = new(Vector2.Zero, Vector2.One, new Vector2(0.5f, 0.5f));

    /// <summary>As wide as the parent, hung on its upper or lower edge.</summary>
    public static readonly Anchor FillTop = new(new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
    public static readonly Anchor FillBottom = new(Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));

    /// <summary>As high as the parent, hung on its left or right edge.</summary>
    public static readonly Anchor FillLeft = new(Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
    public static readonly Anchor FillRight = new(new Vector2(1, 0), Vector2.One, new Vector2(1, 0.5f));

    /// <summary>The widget's middle on the same point, so that it lies half over the edge.</summary>
    public Anchor Astride => this with { Pivot = new Vector2(0.5f) };

    /// <summary>The same point of the parent and of the widget.</summary>
    public static Anchor At(float x, float y) => new(new Vector2(x, y), new Vector2(x, y), new Vector2(x, y));
}
