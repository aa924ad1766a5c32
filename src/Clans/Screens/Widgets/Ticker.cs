namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Calls an action every second of real time while its object is active.</summary>
public sealed class Ticker(Action tick) : Component, IUpdate
{
    private float untilTick = 1;

    public void Update()
    {
        untilTick -= Stage.Clock.RealDelta;
        if (untilTick > 0)
            return;

        untilTick = 1;
        tick();
    }
}
