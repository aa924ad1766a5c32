namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>
/// The sign over the tent of the fortune wheel: the number of free spins, and lamps that show how near the next one is. Hidden
/// until the wheel opens.
/// </summary>
public sealed class FortuneButtonController : Widget, IUpdate
{
    private readonly FortuneManager fortune;
    private readonly Badge counter = new() { Position = new Vector2(27, 24) };

    public FortuneButtonController(WorldManagers world, Action open)
    {
        fortune = world.Fortune;
        Active = fortune.IsOpen;
        Children =
        [
            Door = new Clickable(open)
            {
                Size = new Vector2(52), IsHitTarget = false, Components = [new TapticController()],
            },
            counter,
            new FortuneProgressController(fortune, world.Config.data.fortune.wavesInterval)
            {
                Position = new Vector2(0, -23),
            },
        ];
    }

    /// <summary>Clicked when the player taps the tent.</summary>
    public Clickable Door { get; }

    public bool HasFreeSpin => counter.Count > 0;

    public void Update()
    {
        if (counter.Count != fortune.State.FreeSpins)
            counter.Count = fortune.State.FreeSpins;
    }
}
