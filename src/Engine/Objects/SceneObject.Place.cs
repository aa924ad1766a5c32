namespace Tarrowind.Engine.Objects;

/// <summary>Where the object stands. Units, y up, degrees counter-clockwise.</summary>
public partial class SceneObject
{
    private Vector2 position;
    private Vector2 scale = Vector2.One;
    private float rotation;
    private bool moved = true, childMoved = true;

    /// <summary>From the parent's lower left corner, or from a widget's anchors.</summary>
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

    /// <summary>From local units to the device screen, as of the last layout.</summary>
    public Matrix3x2 World { get; private set; } = Matrix3x2.Identity;

    /// <summary>The extent as of the last layout: what the player sees.</summary>
    internal Vector2 PlacedExtent { get; private set; }

    /// <summary>The rectangle that children with anchors hang in.</summary>
    protected internal virtual Vector2 Extent => Vector2.Zero;

    /// <summary>Children are not seen outside this rectangle.</summary>
    protected internal virtual Rect? Clip => null;

    /// <summary>A local point on the device screen. Always right, also between a change and the next layout.</summary>
    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, WorldNow());

    public Vector2 FromScreen(Vector2 screen) =>
        Matrix3x2.Invert(WorldNow(), out var inverse) ? Vector2.Transform(screen, inverse) : Vector2.Zero;

    /// <summary>From local units to those of the parent.</summary>
    protected virtual Matrix3x2 Local() => Matrix3x2.CreateScale(scale)
        * Matrix3x2.CreateRotation(rotation * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(position);

    /// <summary>Something that places it or its children has changed.</summary>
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

    /// <summary>Layouts bring their children to their places here.</summary>
    protected internal virtual void Settle() { }

    /// <summary>Renews the world matrices of all that moved since the last time.</summary>
    internal void Place(in Matrix3x2 parent, bool force)
    {
        force |= moved;
        if (!force && !childMoved)
            return;

        if (force)
        {
            var (world, extent) = (Local() * parent, Extent);
            // Many changes, another text for instance, leave everything where it was.
            force = world != World || extent != PlacedExtent;
            (World, PlacedExtent) = (world, extent);
        }

        // Before the layout: what that moves is marked again, and placed by the rest of this walk.
        moved = childMoved = false;
        Settle();
        for (var i = 0; i < children.Count; i++)
        {
            // What is hidden keeps its marks and is placed when it is shown.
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
