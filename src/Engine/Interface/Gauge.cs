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

    /// <summary>Never outside its ends, whatever was written.</summary>
    public float Value
    {
        get => Math.Clamp(value, 0, MathF.Max(0, max));
        set
        {
            this.value = value;
            Refresh();
        }
    }

    /// <summary>The value as a part of <see cref="Max"/>.</summary>
    public float Part
    {
        get => max > 0 ? Value / max : 0;
        set => Value = max * Math.Clamp(value, 0, 1);
    }

    protected override void OnEnabled() => ShowValue();

    /// <summary>Called at the start and after every change.</summary>
    protected virtual void ShowValue() { }

    /// <summary>Something besides the value has changed that can be seen.</summary>
    protected void Refresh()
    {
        if (IsRunning)
            ShowValue();
    }
}
