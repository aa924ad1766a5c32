namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What a battle pays: a free part, and a bonus, usually for watching an advertisement. Each is paid once.</summary>
public struct BattleReward
{
    /// <summary>Gold picked up on the battlefield, in the free part of the reward.</summary>
    public CurrencyAmount moneyFromField;

    /// <summary>Gold, in the free part of the reward.</summary>
    public CurrencyAmount money;

    public CurrencyAmount bonusMoney;

    /// <summary>Part of the bonus.</summary>
    public CurrencyAmount crystals;

    /// <summary>Skill points, in the free part of the reward.</summary>
    public int tokens;

    /// <summary>The kind of booster in the free part of the reward; <see cref="boosterAmount"/> says how many.</summary>
    public BoosterType boosterType;

    public int boosterAmount;

    /// <summary>Spins of the fortune wheel, in the free part of the reward.</summary>
    public int freeSpins;

    /// <summary>Whether the bonus or the free part has already been paid.</summary>
    public bool applyBonus, applyFree;

    /// <summary>The player has earned the bonus.</summary>
    public bool tookBonus;

    /// <summary>The player has turned the bonus down.</summary>
    public bool declinedBonus;
}
