using Tarrowind.Bulwarth.Battle.Model;

namespace Tarrowind.Bulwarth.Saving;

public interface IBattleSaveState
{
    /// <summary>Waves won in all castles. The wave to be played is the next one.</summary>
    int Level { get; set; }

    /// <summary>The castle that the player is in, counted from 1.</summary>
    int Castle { get; set; }

    /// <summary>Waves won in that castle.</summary>
    int CastleWave { get; set; }

    void IncrementBooster(BoosterType boosterType, int amount);
}

/// <summary>How far the player has come in his battles, and the boosters that he has in stock.</summary>
public sealed class BattleSaveState : IBattleSaveState
{
    private PInt level;
    private PInt castle = 1;
    private int superSpeed, superDamage, superProduction, magicWand, hurricane;

    public delegate void BoosterPay(BoosterType boosterType, int amount);

    /// <summary>A stock has changed; told with what there is now.</summary>
    public event BoosterPay? EventBoosterPay;

    /// <summary>
    /// The player has gone to another castle. Also told while the game starts, when the waves won there are not known yet.
    /// </summary>
    public event Action<BattleSaveState>? CastleChosen;

    public int Level
    {
        get => level;
        set => level = value;
    }

    public int Castle
    {
        get => castle;
        set
        {
            castle = value;
            CastleChosen?.Invoke(this);
        }
    }

    public int CastleWave
    {
        get => CastleWaves.GetValueOrDefault(Castle);
        set => CastleWaves[Castle] = value;
    }

    /// <summary>Waves won, by castle.</summary>
    public Dictionary<int, int> CastleWaves { get; set; } = [];

    /// <summary>When gold was last taken from the mine of each castle, in seconds lived since the first launch.</summary>
    public Dictionary<int, long> CastleTakeMoneyTimes { get; set; } = [];

    public int BoosterSuperSpeedAmount
    {
        get => superSpeed;
        set => Stock(BoosterType.SuperSpeed, ref superSpeed, value);
    }

    public int BoosterSuperDamageAmount
    {
        get => superDamage;
        set => Stock(BoosterType.SuperDamage, ref superDamage, value);
    }

    public int BoosterSuperProductionAmount
    {
        get => superProduction;
        set => Stock(BoosterType.SuperProduction, ref superProduction, value);
    }

    public int BoosterMagicWandAmount
    {
        get => magicWand;
        set => Stock(BoosterType.MagicWand, ref magicWand, value);
    }

    public int BoosterHurricaneAmount
    {
        get => hurricane;
        set => Stock(BoosterType.Hurricane, ref hurricane, value);
    }

    public void IncrementBooster(BoosterType boosterType, int amount)
    {
        switch (boosterType)
        {
            case BoosterType.SuperSpeed:
                BoosterSuperSpeedAmount += amount;
                break;
            case BoosterType.SuperDamage:
                BoosterSuperDamageAmount += amount;
                break;
            case BoosterType.SuperProduction:
                BoosterSuperProductionAmount += amount;
                break;
            case BoosterType.MagicWand:
                BoosterMagicWandAmount += amount;
                break;
            case BoosterType.Hurricane:
                BoosterHurricaneAmount += amount;
                break;
        }
    }

    private void Stock(BoosterType booster, ref int stock, int amount)
    {
        stock = amount;
        EventBoosterPay?.Invoke(booster, amount);
    }
}
