namespace Tarrowind.Bulwarth.Configuration;

public sealed class FortuneWheelBase(ConfigNode json)
{
    /// <summary>How many won waves earn a free spin.</summary>
    public readonly int wavesInterval = json["waves_interval"].Int();

    public readonly double crystalSpinPrice = json["crystal_spin_price"].Double();

    /// <summary>Ids of the outcomes of a new player's first spins, in order.</summary>
    public readonly int[] firstOutcomes = json["first_outcomes"].Array(outcome => outcome.Int());
}
