namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>A clock and the hours, minutes and seconds that are left, on a dark plate.</summary>
public sealed class Countdown : Pill
{
    private readonly Label time;
    private long shown = -1;

    /// <param name="words">The text before the time.</param>
    public Countdown(float letters, Color color, Phrase words = default) : base(Theme.Outline)
    {
        var style = new TextStyle(letters, Weight.Black) { Color = color };
        Height = letters * 1.7f;
        Spacing = letters / 4;
        Padding = new Insets(letters / 4, 0, letters * 0.7f, 0);
        Add(new Picture(Sprites.Icons.Clock) { Width = letters * 1.45f });
        Add(new Label(words) { Style = style, Active = !words.IsEmpty });
        time = Add(new Label { Style = style });
    }

    public double Seconds
    {
        set
        {
            if (shown != (long)value)
                time.Text = DateUtils.SecondsToHHMMSS(shown = (long)value);
        }
    }
}
