namespace Tarrowind.Engine.Objects;

/// <summary>The object's placement: in units, y up, and degrees counter-clockwise.</summary>
public partial class SceneObject
{
    private Vector2 position;
    private Vector2 scale = Vector2.One;
    private float rotation;
    private bool moved = true, childMoved = true;

    /// <summary>
    /// Offset from the parent's origin, which is the lower left corner if the parent is a widget. A widget's own offset is from
    /// where its anchors or row put it.
    /// </summary>
    public Vector2 Position
    {
        get => position;
        set => Change(ref position, value);
    }

    public Vector2 Scale
    {
        get => scale;
        set => Change(ref scale, value);
    }

    public float Rotation
    {
        get => rotation;
        set => Change(ref rotation, value);
    }

    /// <summary>Opacity of the object and all its children.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Transforms local units to pixels of the device screen, as of the last layout.</summary>
    public Matrix3x2 World { get; private set; } = Matrix3x2.Identity;

    /// <summary>The extent as of the last layout: what the player sees.</summary>
    internal Vector2 PlacedExtent { get; private set; }

    /// <summary>Size of the rectangle to which children's anchors refer.</summary>
    protected internal virtual Vector2 Extent => Vector2.Zero;

    /// <summary>Children are cut off outside this rectangle.</summary>
    protected internal virtual Rect? Clip => null;

    /// <summary>
    /// Converts a local point to device screen pixels. Unlike <see cref="World"/>, it includes moves since the last layout.
    /// </summary>
    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, WorldNow());

    public Vector2 FromScreen(Vector2 screen) =>
        Matrix3x2.Invert(WorldNow(), out var inverse) ? Vector2.Transform(screen, inverse) : Vector2.Zero;

    /// <summary>Transforms local units to the parent's.</summary>
    protected virtual Matrix3x2 Local() => Matrix3x2.CreateScale(scale)
        * Matrix3x2.CreateRotation(rotation * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(position);

    /// <summary>Call after a change that moves it or its children.</summary>
    protected internal void Invalidate()
    {
        moved = true;
        for (var above = Parent; above is { childMoved: false }; above = above.Parent)
            above.childMoved = true;
    }

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Invalidate();
    }

    /// <summary>Override this in layouts, to position the children.</summary>
    protected internal virtual void Settle() { }

    /// <summary>Lays out everything that has changed, and updates its world matrices.</summary>
    internal void Place(in Matrix3x2 parent, bool force)
    {
        force |= moved;
        if (!force && !childMoved)
            return;

        if (force)
        {
            var world = Local() * parent;
            var extent = Extent;
            // Spares the children if nothing has moved after all, as when only a text has changed.
            force = world != World || extent != PlacedExtent;
            World = world;
            PlacedExtent = extent;
        }

        // Reset before the layout: Settle marks the children that it moves, and the loop below places them.
        moved = childMoved = false;
        Settle();
        for (var i = 0; i < children.Count; i++)
        {
            // Hidden children stay marked as moved, and are placed once they are shown.
            if (children[i].Active)
                children[i].Place(World, force);
            else
                children[i].moved |= force;
        }
    }

    private Matrix3x2 WorldNow()
    {
        var world = Local();
        for (var above = Parent; above != null; above = above.Parent)
            world *= above.Local();
        return world;
    }
}
