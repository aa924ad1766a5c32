namespace Tarrowind.Engine.Objects;

/// <summary>A piece of behaviour that a scene object carries. Its references come through its constructor.</summary>
public abstract class Component : Behaviour
{
    private bool enabled = true;

    /// <summary>The object that carries it.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Off: the component rests although its object is active.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Follow();
        }
    }

    internal override Stage? StageOrNone => Object?.StageOrNone;

    /// <summary>Takes this component alone off its object, at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsGone)
            return;
        Enabled = false;
        IsGone = true;
        Object.Drop(this);
    }

    public override string ToString() => $"{GetType().Name} of {Object}";

    internal void Follow()
    {
        if (StageOrNone != null)
            SetRunning(enabled && Object.IsRunning && !IsGone);
    }
}
