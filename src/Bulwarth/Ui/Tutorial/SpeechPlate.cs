namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>The steward's face in a medallion, and his words beside it: small enough to keep out of the way.</summary>
public sealed class SpeechPlate : Widget
{
    private const float MedallionRadius = 42, LongestLine = 250;

    /// <param name="roomAtTheEnd">Is kept free behind the words.</param>
    public SpeechPlate(Phrase words, float roomAtTheEnd = 0)
    {
        (Anchor, Height) = (Anchor.BottomLeft, 2 * MedallionRadius);
        Children =
        [
            Paper = new Row
            {
                Anchor = Anchor.Left, Position = new Vector2(MedallionRadius, 0), Background = Sprites.Tutorial.Bubble,
                Padding = new Borders(MedallionRadius + 12, 9, 18 + roomAtTheEnd, 12),
                Children =
                [
                    new Label(words) { MaxWidth = LongestLine, Style = new TextStyle(16, Weight.Black) { Color = Theme.Ink } },
                ],
            },
            new Picture(Sprites.Tutorial.Medallion) { Anchor = Anchor.Left.Astride, Position = new Vector2(MedallionRadius, 0) },
        ];
    }

    public Row Paper { get; }

    /// <summary>The words can be measured only on a stage.</summary>
    protected override void OnCreated() => Width = MedallionRadius + Paper.Width;
}
