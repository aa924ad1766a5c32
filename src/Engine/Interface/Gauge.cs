namespace Tarrowind.Engine.Interface;

/// <summary>Shows a value from 0 to its <see cref="Max"/>.</summary>
public class Gauge : Widget
{
    private float value, max = 1;

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Refresh();
        }
    }

    /// <summary>Always reads between 0 and <see cref="Max"/>, whatever was set.</summary>
    public float Value
    {
        get => Math.Clamp(value, 0, MathF.Max(0, max));
        set
        {
            this.value = value;
            Refresh();
        }
    }

    /// <summary>The value as a fraction of <see cref="Max"/>.</summary>
    public float Part
    {
        get => max > 0 ? Value / max : 0;
        set => Value = max * Math.Clamp(value, 0, 1);
    }

    protected override void OnEnabled() => ShowValue();

    /// <summary>Called at the start and after every change.</summary>
    protected virtual void ShowValue() { }

    /// <summary>Updates the look. Call it when something visible has changed.</summary>
    protected void Refresh()
    {
        if (IsRunning)
            ShowValue();
    }
}
