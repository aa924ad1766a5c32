namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>The steward's face in a medallion, and his words beside it: small enough to keep out of the way.</summary>
public sealed class SpeechPlate : Widget
{
    private const float MedallionRadius = 42, LongestLine = 250, ShortestLine = 120;

    private readonly Label text;

    /// <param name="roomAtTheEnd">Width to keep free after the text.</param>
    public SpeechPlate(Phrase words, float roomAtTheEnd = 0)
    {
        Anchor = Anchor.BottomLeft;
        Height = 2 * MedallionRadius;
        text = new Label(words) { MaxWidth = LongestLine, Style = new TextStyle(16, Weight.Black) { Color = Theme.Ink } };
        Children =
        [
            Paper = new Row
            {
                Anchor = Anchor.Left, Position = new Vector2(MedallionRadius, 0), Background = Sprites.Tutorial.Bubble,
                Padding = new Insets(MedallionRadius + 12, 9, 18 + roomAtTheEnd, 12),
                Children = [text],
            },
            new Picture(Sprites.Tutorial.Medallion) { Anchor = Anchor.Left.Astride, Position = new Vector2(MedallionRadius, 0) },
        ];
    }

    public Row Paper { get; }

    /// <summary>
    /// Makes the text as narrow as possible without another line, so that no last word is left alone. The label must be on a
    /// stage to be measured.
    /// </summary>
    public static void EvenOutLines(Label words, float shortestLine)
    {
        const float Step = 10;
        var height = words.Height;
        while (words.Height <= height && words.MaxWidth > shortestLine)
            words.MaxWidth -= Step;
        words.MaxWidth += Step;
    }

    protected override void OnCreated()
    {
        EvenOutLines(text, ShortestLine);
        Width = MedallionRadius + Paper.Width;
    }
}
