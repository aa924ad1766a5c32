namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A number that counts up or down to each new value, so that the player sees what has changed.</summary>
/// <param name="owner">While this widget isn't running, new values are shown at once. The first value always is.</param>
/// <param name="show">Displays the current number.</param>
public sealed class RollingNumber(Widget owner, Action<double> show)
{
    private double shown = double.NaN;
    private Tween? run;

    /// <summary>Time to reach a new value.</summary>
    public float Seconds { get; init; } = 0.3f;

    public double Value
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            run?.Kill();
            if (owner.IsRunning && !double.IsNaN(shown))
                run = Run(shown, value);
            else
                Show(value);
        }
    } = double.NaN;

    /// <summary>Separate from the setter, which would allocate the closure even if the value stays the same.</summary>
    private Tween Run(double start, double end) =>
        owner.Change(static () => 0, part => Show(double.Lerp(start, end, part)), 1, Seconds);

    private void Show(double number)
    {
        shown = number;
        show(number);
    }
}
