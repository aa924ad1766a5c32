namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The player's hearts. Without any, it shows the time to the next; while lives are unlimited, the time left.</summary>
public sealed class LivesCountController(Plate currentAmount, LivesState livesState) : Component, IUpdate
{
    /// <summary>Enlarges the infinity sign, which is only as tall as a lower-case letter.</summary>
    private const float EndlessScale = 1.4f;

    private readonly TextLine timeToNext = new(Theme.Bright(10) with { Drop = 0 });
    private ChronometerFeature? clock;
    private (int Hearts, int Most, long Endless, long Next) shown = (int.MinValue, 0, 0, 0);

    public void Update()
    {
        var endless = Math.Max(0, livesState.ImmortalEndsTime - clock!.TotalTime);
        var next = livesState.Hearts < 1 ? Math.Max(0, livesState.NextHeartAvailTime - clock.TotalTime) : 0;
        var current = (livesState.Hearts, livesState.MaxHearts, endless, next);
        if (current == shown)
            return;

        shown = current;
        currentAmount.Letters.Scale = new Vector2(endless > 0 ? EndlessScale : 1);
        timeToNext.Active = endless > 0 || shown.Hearts < 1;
        timeToNext.Text = endless > 0 ? $"[{DateUtils.SecondsToHHMMSS(endless)}]" : $"[{DateUtils.SecondsToMMSS(next)}]";
        currentAmount.Amount = shown switch
        {
            { Endless: > 0 } => Texts.InfiniteLivesTitle,
            { Hearts: < 1 } => $"{shown.Hearts}",
            _ => $"{shown.Hearts}/{shown.Most}",
        };
    }

    protected override void OnCreated()
    {
        clock = KRGC.Features.Chronometer();
        currentAmount.Spacing = Theme.Gap;
        currentAmount.Add(timeToNext);
    }
}
