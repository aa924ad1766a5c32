namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>The progress of work on the field. Hidden while there is none.</summary>
public class WorkBar : Gauge
{
    private const float Rim = 3;

    private readonly Picture track = new(Sprites.Battle.Bars.Small) { Anchor = Anchor.Fill };
    private readonly Picture fill = new(Sprites.Battle.Bars.SmallGreen) { Anchor = Anchor.Left, Position = new Vector2(Rim, 0) };

    public WorkBar()
    {
        Size = new Vector2(42, 12);
        Add(track);
        Add(fill);
    }

    protected SpriteId Filling
    {
        set => fill.Sprite = value;
    }

    protected override void ShowValue()
    {
        track.Active = fill.Active = Part > 0;
        // Never shorter than its two round ends.
        fill.Width = MathF.Max(8, (Width - Rim * 2) * Part);
    }
}
