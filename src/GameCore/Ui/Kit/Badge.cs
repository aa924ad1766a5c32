namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A small coloured mark with a number or text. Hidden at 0 and without text.</summary>
public sealed class Badge : Row
{
    private static readonly TextStyle letters = new(12.4f, Weight.Black) { Outline = Theme.Outline, OutlineWidth = 0.9f };

    private readonly Label label = new() { Style = letters };

    public Badge()
    {
        Background = Sprites.Kit.BadgeRed;
        Padding = new Insets(6, 0, 6, 0);
        Active = false;
        Add(label);
    }

    public int Count
    {
        get;
        set
        {
            field = value;
            Text = value == 0 ? default(Phrase) : value.ToString();
        }
    }

    /// <summary>Shown instead of a number.</summary>
    public Phrase Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            Active = !value.IsEmpty;
        }
    }
}
