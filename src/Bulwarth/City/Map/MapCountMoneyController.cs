/*
 * Polls one castle's mine and redraws the gauge only when the whole gold or the capacity has
 * changed. The pair in shown is both the last drawn state and the test for a change. Tapping the
 * button only runs the take callback; the gauge itself moves no gold.
 */
namespace Tarrowind.Bulwarth.City.Controller.Map;

/// <summary>The gauge of a castle's mine on the map. It is golden when the mine is full.</summary>
public sealed class MapCountMoneyController : Widget, IUpdate
{
    private readonly GoldMines mines;
    private readonly int castle;
    private readonly Picture background = new();
    private readonly TextLine currentAmount = new(Theme.Name) { Position = new Vector2(-14, 6), MaxWidth = 44 };
    private readonly Bar progress = new(BarLook.Thin) { Width = 44, Position = new Vector2(-14, -7) };
    /// <summary>
    /// No mine holds -1 gold, so the first Update always draws.
    /// </summary>
    private (double Mined, double Capacity) shown = (-1, 0);

    public MapCountMoneyController(GoldMines mines, int castle, Action take)
    {
        this.mines = mines;
        this.castle = castle;
        Size = new Vector2(136, 34);
        TakeButton = new Button(Texts.MapTake, take)
        {
            Look = ButtonLook.Neutral, Size = new Vector2(54, 28), Position = new Vector2(38, 1),
        };
        Children = [background, currentAmount, progress, TakeButton];
    }

    public Button TakeButton { get; }

    public void Update()
    {
        var fill = mines.Fill(castle);
        // Gold grows in fractions: going from 12.3 to 12.9 changes nothing here, while 13 redraws
        // text, bar and background together.
        if ((Math.Floor(fill.Mined), fill.Capacity) == shown)
            return;
        shown = (Math.Floor(fill.Mined), fill.Capacity);
        (background.Sprite, progress.Band) = fill.IsFull ? (Sprites.Map.GaugeFull, Band.High) : (Sprites.Map.Gauge, Band.Middle);
        currentAmount.Text = fill.MinedText;
        progress.Part = fill.Part;
    }

    /// <summary>
    /// Avoids a first frame with old or empty figures when the map opens.
    /// </summary>
    protected override void OnEnabled() => Update();
}
