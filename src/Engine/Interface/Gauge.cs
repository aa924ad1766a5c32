namespace Tarrowind.Engine.Interface;

/// <summary>Shows a value from 0 to its <see cref="Max"/>: a bar, or a slider where the player may move it.</summary>
public class Gauge : Control, IDragged
{
    private const float KeyStep = 0.05f;

    private float value, max = 1;
    private float partAtPress;

    public Gauge() => TakesHits = false;

    /// <summary>Told only of real changes.</summary>
    public event Action<float>? Changed;

    public float Max
    {
        get => max;
        set
        {
            max = value;
            ShowState();
        }
    }

    /// <summary>Never outside its ends, whatever was written.</summary>
    public float Value
    {
        get => Math.Clamp(value, 0, MathF.Max(0, max));
        set
        {
            var before = Value;
            SetQuietly(value);
            if (Value != before)
                Changed?.Invoke(Value);
        }
    }

    /// <summary>The value as a part of <see cref="Max"/>.</summary>
    public float Part
    {
        get => max > 0 ? Value / max : 0;
        set => Value = max * Math.Clamp(value, 0, 1);
    }

    public bool IsSlider
    {
        get;
        init => TakesHits = field = value;
    }

    /// <summary>How far from the edges the middle of a slider's handle stops.</summary>
    public float Inset { get; init; }

    bool IDragged.Follows(Vector2 pull) => IsSlider && MathF.Abs(pull.X) >= 1;

    /// <summary>Sets the value without raising the event.</summary>
    public void SetQuietly(float value)
    {
        this.value = value;
        ShowState();
    }

    public override void LateUpdate()
    {
        if (Press != null)
            Follow(Press);
        base.LateUpdate();
    }

    protected override void OnPressed(PointerEvent pointer)
    {
        partAtPress = Part;
        Follow(pointer);
    }

    protected override void OnReleased(PointerEvent pointer)
    {
        // Still down: the player meant to drag the list that it lies in.
        if (pointer.IsDown)
            Part = partAtPress;
        else
            Follow(pointer);
    }

    protected override bool OnKey(KeyPress press)
    {
        if (press.Key is not (Key.Left or Key.Right))
            return false;
        Part += press.Key == Key.Left ? -KeyStep : KeyStep;
        return true;
    }

    private void Follow(PointerEvent pointer)
    {
        if (IsSlider && IsInteractable)
            Part = (FromScreen(pointer.Position).X - Inset) / (Width - Inset * 2);
    }
}
