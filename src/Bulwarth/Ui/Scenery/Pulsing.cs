namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Asks for attention: grows for a moment, at regular intervals and only while there is a reason.</summary>
internal sealed class Pulsing(float everySeconds, Func<bool> hasReason) : Component, IUpdate
{
    private float waited;

    /// <summary>Time until the first pulse, so that neighbours don't pulse together.</summary>
    public float FirstSeconds
    {
        init => waited = everySeconds - value;
    }

    public float Scale { get; init; } = 1.22f;

    /// <summary>Duration of a pulse: growing and shrinking together.</summary>
    public float Seconds { get; init; } = 0.5f;

    public void Update()
    {
        if ((waited += Stage.Clock.Delta) < everySeconds)
            return;
        waited = 0;
        if (hasReason())
            Object.ScaleTo(Scale, Seconds / 2).With(Ease.InOutSine).Repeat(2, swings: true);
    }
}
