namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A heading for what is below it, with a line across the rest of the width.</summary>
public sealed class Caption : Row
{
    private static readonly TextStyle letters = new(11.5f, Weight.Black) { Color = Theme.Ink };

    public Caption(Phrase text, LetterCase letterCase = LetterCase.AsWritten)
    {
        Spacing = 8;
        FlexibleWidth = 1;
        Children =
        [
            Line = new TextLine(letters with { Case = letterCase }, text),
            new Pill(Theme.Line) { Height = 1.6f, FlexibleWidth = 1 },
        ];
    }

    public TextLine Line { get; }

    public Phrase Text
    {
        get => Line.Text;
        set => Line.Text = value;
    }
}
