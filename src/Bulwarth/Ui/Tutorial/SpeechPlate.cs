namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>The steward's face in a medallion, and his words beside it: small enough to keep out of the way.</summary>
public sealed class SpeechPlate : Widget
{
    private const float MedallionRadius = 42, LongestLine = 250, ShortestLine = 120;

    private readonly Label text;

    /// <param name="roomAtTheEnd">Is kept free behind the words.</param>
    public SpeechPlate(Phrase words, float roomAtTheEnd = 0)
    {
        (Anchor, Height) = (Anchor.BottomLeft, 2 * MedallionRadius);
        text = new Label(words) { MaxWidth = LongestLine, Style = new TextStyle(16, Weight.Black) { Color = Theme.Ink } };
        Children =
        [
            Paper = new Row
            {
                Anchor = Anchor.Left, Position = new Vector2(MedallionRadius, 0), Background = Sprites.Tutorial.Bubble,
                Padding = new Borders(MedallionRadius + 12, 9, 18 + roomAtTheEnd, 12),
                Children = [text],
            },
            new Picture(Sprites.Tutorial.Medallion) { Anchor = Anchor.Left.Astride, Position = new Vector2(MedallionRadius, 0) },
        ];
    }

    public Row Paper { get; }

    /// <summary>The words can be measured only on a stage.</summary>
    protected override void OnCreated()
    {
        EvenOutLines();
        Width = MedallionRadius + Paper.Width;
    }

    /// <summary>As narrow as it gets without another line, so that no last word stands alone.</summary>
    private void EvenOutLines()
    {
        const float Step = 10;
        var height = Paper.Height;
        while (Paper.Height <= height && text.MaxWidth > ShortestLine)
            text.MaxWidth -= Step;
        text.MaxWidth += Step;
    }
}
