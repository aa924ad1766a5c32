namespace Tarrowind.Bulwarth.Battle.Model.Components.Time;

/// <summary>Counts down, on an entity of its own.</summary>
public struct Timer
{
    /// <summary>Seconds.</summary>
    public float duration, timeLeft;

    public readonly bool Elapsed => timeLeft <= 0;
}
