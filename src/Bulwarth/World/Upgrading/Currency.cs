namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>What an upgrade is paid with.</summary>
public enum Currency
{
    Gold,
    Crystals,
    SkillPoints,
}
