namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A number with buttons to make it larger and smaller, which repeat while they are held down.</summary>
public sealed class Stepper : Row
{
    private readonly Label number = new() { Style = Theme.Name };
    private readonly RoundButton less, more;
    private readonly Row box;

    public Stepper(int min, int max, int step = 1)
    {
        Min = min;
        Max = max;
        Spacing = 4;
        less = Add(StepButton(Sprites.Icons.Minus, () => Value -= step));
        box = Add(new Row { Background = Sprites.Kit.WellLight, Size = new Vector2(60, 28), Children = [number] });
        more = Add(StepButton(Sprites.Icons.Plus, () => Value += step));
        Value = min;
        Show(min);
    }

    /// <summary>Raised only if the value really changes.</summary>
    public event Action<int>? Changed;

    public int Min { get; }

    public int Max { get; }

    /// <summary>Shows what is counted, before the number. The box becomes wider for it.</summary>
    public SpriteId Icon
    {
        init
        {
            box.Size = new Vector2(102, 30);
            box.Spacing = 4;
            number.Style = Theme.Heading;
            box.Add(new Picture(value) { Width = 24 }).SiblingIndex = 0;
        }
    }

    /// <summary>Limited to between <see cref="Min"/> and <see cref="Max"/>, whatever is set.</summary>
    public int Value
    {
        get;
        set
        {
            value = Math.Clamp(value, Min, Max);
            if (field == value)
                return;
            field = value;
            Show(value);
            Changed?.Invoke(value);
        }
    }

    private static RoundButton StepButton(SpriteId icon, Action take) =>
        new(icon, take) { Look = ButtonLook.SmallRoundWood, Repeats = true };

    private void Show(int value)
    {
        number.Text = value.ToString();
        less.Interactable = value > Min;
        more.Interactable = value < Max;
    }
}
