namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>Factors on how long a defender's supplies last in one of the first waves.</summary>
public sealed class LevelBase(ConfigNode json) : BaseEntity(json)
{
    public readonly float archerItemUseMult = json["archer_use_time_mp"].Float(),
        magicianItemUseMult = json["magician_use_time_mp"].Float(),
        throwerItemUseMult = json["thrower_use_time_mp"].Float();
}
