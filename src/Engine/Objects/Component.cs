namespace Tarrowind.Engine.Objects;

/// <summary>Behaviour that is attached to a scene object. Its constructor takes what it needs.</summary>
public abstract class Component : Behaviour
{
    private bool enabled = true;

    /// <summary>The object it is attached to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>If false, the component pauses even while its object is active.</summary>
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

    /// <summary>Removes only this component, not its object, at the end of the frame.</summary>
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
