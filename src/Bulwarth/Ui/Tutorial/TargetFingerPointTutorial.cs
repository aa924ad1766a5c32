namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>What a lesson points at. It moves with its owner, so it is right in every window.</summary>
/// <param name="Area">In the owner's units. A square is lit as a circle.</param>
public readonly record struct TargetFingerPointTutorial(SceneObject Owner, Rect Area)
{
    private const float Margin = 6;

    /// <summary>A button or a plate, with a margin.</summary>
    public static TargetFingerPointTutorial Box(Widget widget) => new(widget, widget.Area.Grow(Margin));

    /// <param name="rise">How far the circle's middle is above that of the widget.</param>
    public static TargetFingerPointTutorial Circle(Widget widget, float radius, float rise = 0) =>
        new(widget, new Rect(widget.Width / 2, widget.Height / 2 + rise, 0, 0).Grow(radius));

    /// <summary>The area as it is now, in the units of another object.</summary>
    public Rect SeenFrom(SceneObject other)
    {
        var corner = other.FromScreen(Owner.ToScreen(new Vector2(Area.X, Area.Y)));
        var size = other.FromScreen(Owner.ToScreen(new Vector2(Area.Right, Area.Top))) - corner;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }
}
