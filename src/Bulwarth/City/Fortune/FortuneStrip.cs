namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>The wheel seen from the side: a ring of cards, of which the window shows about nine.</summary>
public sealed class FortuneStrip : Widget
{
    /// <summary>The fewest cards that can wrap round out of sight, and the number of laps in a spin.</summary>
    private const int FewestCards = 10, Laps = 4;

    private const float Pitch = 62, FastSeconds = 4, SettleSeconds = 1.5f, SnapSeconds = 0.35f;

    /// <summary>How far from the winning card the ring may halt, in cards, before it snaps to it.</summary>
    private const float Jitter = 0.35f;

    private readonly FortuneOutcomeController[] cards;
    private readonly Picture glow = new(Sprites.Fair.Glow) { Active = false };

    public FortuneStrip(IReadOnlyList<OutcomeBase> outcomes)
    {
        var copies = (FewestCards + outcomes.Count - 1) / outcomes.Count;
        cards = [.. from _ in Enumerable.Range(0, copies) from outcome in outcomes select new FortuneOutcomeController(outcome)];
        Size = new Vector2(541, 108);
        Clips = true;
        Children = [.. cards, new Picture(Sprites.Fair.Drum) { Anchor = Anchor.Fill }, glow];
        Place(cards.Length / 2);
    }

    /// <summary>Raised during a spin when another card comes under the pointer.</summary>
    public event Action? Ticked;

    /// <summary>How far the ring has turned, in cards. At 0, the first card is under the pointer.</summary>
    public float Turn { get; private set; }

    public FortuneOutcomeController UnderPointer => cards[(int)MathF.Round(Turn) % cards.Length];

    /// <summary>Runs several laps, slows down and stops with that outcome under the pointer.</summary>
    public void Spin(OutcomeBase outcome, Action stopped)
    {
        Place(Turn % cards.Length);
        var end = (Laps + (IndexOf(outcome) < Turn ? 1 : 0)) * cards.Length + IndexOf(outcome);
        var seconds = FastSeconds * float.Lerp(0.75f, 1.25f, Stage.Chance.NextSingle()) + SettleSeconds - SnapSeconds;
        var halt = end + float.Lerp(-Jitter, Jitter, Stage.Chance.NextSingle());
        this.Sequence()
            .Then(this.Change(() => Turn, Pass, halt, seconds).With(Ease.OutCubic))
            .Then(this.Change(() => Turn, Pass, end, SnapSeconds).With(Ease.InOutBack))
            .Then(stopped);
    }

    /// <summary>Stops at once, with that outcome under the pointer.</summary>
    public void StopAt(OutcomeBase outcome)
    {
        this.KillTweens();
        Place(IndexOf(outcome));
    }

    /// <summary>Lights up the card under the pointer, or puts it out.</summary>
    public void Highlight(bool isLit)
    {
        UnderPointer.IsSelected = glow.Active = isLit;
        glow.BringToFront();
        if (isLit)
            UnderPointer.BringToFront();
        else
            UnderPointer.SiblingIndex = 0;
    }

    private int IndexOf(OutcomeBase outcome) => Array.FindIndex(cards, card => card.Outcome == outcome);

    private void Pass(float turn)
    {
        var before = UnderPointer;
        Place(turn);
        if (UnderPointer != before)
            Ticked?.Invoke();
    }

    private void Place(float turn)
    {
        Turn = turn;
        for (var i = 0; i < cards.Length; i++)
            cards[i].Position = new Vector2(MathF.IEEERemainder(i - turn, cards.Length) * Pitch, 0);
    }
}
