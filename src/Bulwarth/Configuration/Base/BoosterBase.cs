namespace Tarrowind.Bulwarth.Configuration.Base;

public sealed class BoosterBase(ConfigNode json) : BaseEntity(json)
{
    public readonly string name = json["name"].Text();
    public readonly float multiplier = json["multiplier"].Float(0);
    public readonly int unlockWave = json["unlock_wave"].Int();
    public readonly double crystalPrice = json["crystal_price"].Double();

    /// <summary>The hurricane's damage by castle, as a fraction of an enemy's full health.</summary>
    public readonly Dictionary<int, float> damageByCastle =
        json["damage"].Exists ? json["damage"].Table("castle", row => row["amount"].Float()) : [];
}
