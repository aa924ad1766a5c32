namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Covers a row that can't be used yet, blocks its taps, and says what unlocks it.</summary>
public sealed class LockedCover : Widget
{
    private readonly TextLine condition = new(new TextStyle(14, Weight.Black) { Color = Theme.Cream, Case = LetterCase.Upper });

    public LockedCover()
    {
        Floating = true;
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        Add(new Pill(Theme.Outline.WithAlpha(0.82f))
        {
            Anchor = Anchor.Right, Position = new Vector2(-12, 1), Height = 32, Spacing = 6, Padding = new Insets(4, 0, 20, 0),
            Children = [new Picture(Sprites.Icons.Lock) { Width = 31 }, condition],
        });
    }

    public Phrase Condition
    {
        get => condition.Text;
        set => condition.Text = value;
    }

    protected override void Draw(Painter painter)
    {
        // Leaves the card's lower lip uncovered.
        var area = Area;
        painter.Fill(area with { Y = 2, Height = area.Height - 2 }, Theme.Locked, 8);
    }
}
