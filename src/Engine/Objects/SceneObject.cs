namespace Tarrowind.Engine.Objects;

/// <summary>
/// Anything on the stage: it has a position, children that move with it, and components that give it behaviour. Write trees of
/// them as nested initialisers.
/// </summary>
public partial class SceneObject : Behaviour
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private Stage? stage;
    private string? name;
    private bool active = true;

    public string Name
    {
        get => name ?? GetType().Name;
        set => name = value;
    }

    /// <summary>
    /// Whether the object itself is switched on. It runs, is drawn and can be pressed only while all its parents are active too.
    /// </summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            Parent?.ChildChanged();
            Invalidate();
            Follow();
        }
    }

    public SceneObject? Parent { get; private set; }

    /// <summary>In drawing order: the last one is in front.</summary>
    public IReadOnlyList<SceneObject> Children
    {
        get => children;
        init
        {
            foreach (var child in value)
                Add(child);
        }
    }

    public IReadOnlyList<Component> Components
    {
        get => components;
        init
        {
            foreach (var component in value)
                Add(component);
        }
    }

    /// <summary>Index among the parent's children. Any index past the end brings it to the front.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.ChildChanged();
        }
    }

    internal override Stage? StageOrNone => stage;

    /// <summary>The parent paints it between its own parts, not over them.</summary>
    internal virtual bool IsPaintedByParent => false;

    public void BringToFront() => SiblingIndex = int.MaxValue;

    /// <summary>
    /// Adds the child in front of the others, and removes it from its former parent. Its position, scale and rotation keep their
    /// values, which now refer to the new parent.
    /// </summary>
    public T Add<T>(T child) where T : SceneObject
    {
        if (child.IsGone)
            throw new InvalidOperationException($"{child} was destroyed and cannot be added to {this}.");
        for (SceneObject? above = this; above != null; above = above.Parent)
            if (above == child)
                throw new InvalidOperationException($"{child} cannot become a part of itself.");

        child.Parent?.children.Remove(child);
        child.Parent?.ChildChanged();
        child.Parent = this;
        children.Add(child);
        child.Enter(stage);
        ChildChanged();
        child.Invalidate();
        child.Follow();
        return child;
    }

    public T AddComponent<T>(T component) where T : Component
    {
        Add(component);
        return component;
    }

    /// <summary>The object itself if it is a <typeparamref name="T"/>, otherwise its first component that is.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self)
            return self;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found && !components[i].IsGone)
                return found;
        return null;
    }

    /// <summary>Like <see cref="Get{T}"/>, but searches the parents too, nearest first.</summary>
    public T? GetUpwards<T>() where T : class
    {
        for (SceneObject? at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Whether this is the given object, or inside it at any depth.</summary>
    public bool IsWithin(SceneObject whole)
    {
        SceneObject? at = this;
        while (at != null && at != whole)
            at = at.Parent;
        return at != null;
    }

    /// <summary>All matching objects and components from this object downwards, in drawing order.</summary>
    public IEnumerable<T> All<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !active)
            yield break;
        if (this is T self)
            yield return self;
        foreach (var component in components)
            if (component is T found)
                yield return found;
        foreach (var child in children.ToArray())
            foreach (var found in child.All<T>(inactiveToo))
                yield return found;
    }

    /// <summary>
    /// Destroys the object and everything in it. It stops at once and leaves its parent at the end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (IsGone)
            return;
        Active = false;
        MarkGone();
        if (stage != null)
            stage.Callbacks.EndLater(this);
        else
            Leave();
    }

    public void DestroyChildren()
    {
        foreach (var child in children.ToArray())
            child.Destroy();
    }

    public override string ToString() => name is null || name == GetType().Name ? GetType().Name : $"{GetType().Name} \"{name}\"";

    /// <summary>
    /// Called after changes such as a child added, removed, resized or switched on or off, so that layouts can adapt.
    /// </summary>
    protected virtual void ChildChanged() { }

    /// <summary>
    /// Sorts the children, the first one behind all others. Equal ones keep their order. Costs next to nothing when the order has
    /// hardly changed since the last time.
    /// </summary>
    protected void SortChildren(Comparison<SceneObject> order)
    {
        for (var i = 1; i < children.Count; i++)
        {
            var child = children[i];
            var place = i;
            for (; place > 0 && order(children[place - 1], child) > 0; place--)
                children[place] = children[place - 1];
            children[place] = child;
        }
    }

    /// <summary>Paints the object itself, behind its children, in local units with y up.</summary>
    protected internal virtual void Draw(Painter painter) { }

    internal virtual void DrawChildren(Painter painter) => painter.PaintChildren(this);

    internal virtual void Enter(Stage? newStage)
    {
        if (stage == newStage)
            return;
        if (newStage == null)
            SetRunningAll(false);
        stage = newStage;
        for (var i = 0; i < children.Count; i++)
            children[i].Enter(newStage);
    }

    internal void Drop(Component component)
    {
        if (stage == null)
        {
            component.End();
            components.Remove(component);
        }
        else
            stage.Callbacks.EndLater(component, components);
    }

    /// <summary>Takes the destroyed object out of the tree.</summary>
    internal void Leave()
    {
        if (Parent is { } parent)
        {
            parent.children.Remove(this);
            parent.ChildChanged();
        }

        EndAll();
    }

    private void Add(Component component)
    {
        if (component.Object != null)
            throw new InvalidOperationException($"{component} cannot be added to {this} as well.");
        component.Object = this;
        components.Add(component);
        component.Follow();
    }

    /// <summary>
    /// Starts or stops this object and everything in it, depending on its own and its parents' <see cref="Active"/>.
    /// </summary>
    private void Follow()
    {
        if (stage != null)
            SetRunningAll(active && !IsGone && (Parent == null || Parent.IsRunning));
    }

    private void SetRunningAll(bool run)
    {
        if (run == IsRunning)
            return;

        SetRunning(run);
        // Callbacks may switch, add and remove objects, so every step checks again.
        for (var i = 0; i < components.Count && IsRunning == run; i++)
            components[i].Follow();
        for (var i = 0; i < children.Count && IsRunning == run; i++)
            children[i].Follow();
    }

    private void MarkGone()
    {
        IsGone = true;
        foreach (var component in components)
            component.IsGone = true;
        foreach (var child in children)
            child.MarkGone();
    }

    private void EndAll()
    {
        foreach (var child in children.ToArray())
            child.EndAll();
        foreach (var component in components)
            component.End();
        End();
    }
}
