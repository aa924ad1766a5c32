namespace Tarrowind.Bulwarth.Saving;

public interface IBattleSaveState
{
    /// <summary>Waves won, not counting extra wins in a castle after the next one had opened.</summary>
    int Level { get; set; }

    /// <summary>The player's current castle, counted from 1.</summary>
    int Castle { get; set; }

    /// <summary>All waves won in the current castle, even after it has opened the next.</summary>
    int CastleWave { get; set; }

    /// <summary>
    /// The next new wave, counted across all castles. Most unlocks depend on it. The wave that the player fights next may be an
    /// earlier one: <see cref="Castles.NextWave"/>.
    /// </summary>
    int Wave { get; }

    void IncrementBooster(BoosterType boosterType, int amount);

    /// <summary>Whether the player has come to this wave of the current castle. Each castle counts from 1.</summary>
    bool HasReached(int wave);
}

/// <summary>The player's progress in battles, and their stock of boosters.</summary>
public sealed class BattleSaveState : IBattleSaveState
{
    private readonly Dictionary<BoosterType, int> boosters = [];
    private PInt level;
    private PInt castle = 1;

    public delegate void BoosterPay(BoosterType boosterType, int amount);

    /// <summary>Raised when the stock of a booster is set, with the new amount.</summary>
    public event BoosterPay? EventBoosterPay;

    public event Action? LevelChanged;

    /// <summary>Raised when the player goes to a castle, or is moved there.</summary>
    public event Action<BattleSaveState>? CastleChosen;

    /// <summary>Raised when the player is moved to another wave without fighting, as by a bonus code.</summary>
    public event Action? WaveReplaced;

    public int Level
    {
        get => level;
        set
        {
            level = value;
            LevelChanged?.Invoke();
        }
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

    public int Wave => Level + 1;

    /// <summary>The last victory unlocked something that hasn't been announced yet.</summary>
    public bool HasNews { get; set; }

    /// <summary>Waves won, by castle.</summary>
    public Dictionary<int, int> CastleWaves { get; set; } = [];

    /// <summary>
    /// When gold was last collected from each castle's mine, in seconds since the first launch, by the trusted clock.
    /// </summary>
    public Dictionary<int, long> CastleTakeMoneyTimes { get; set; } = [];

    public int BoosterSuperSpeedAmount
    {
        get => GetBoosterAmount(BoosterType.SuperSpeed);
        set => SetBoosterAmount(BoosterType.SuperSpeed, value);
    }

    public int BoosterSuperDamageAmount
    {
        get => GetBoosterAmount(BoosterType.SuperDamage);
        set => SetBoosterAmount(BoosterType.SuperDamage, value);
    }

    public int BoosterSuperProductionAmount
    {
        get => GetBoosterAmount(BoosterType.SuperProduction);
        set => SetBoosterAmount(BoosterType.SuperProduction, value);
    }

    public int BoosterMagicWandAmount
    {
        get => GetBoosterAmount(BoosterType.MagicWand);
        set => SetBoosterAmount(BoosterType.MagicWand, value);
    }

    public int BoosterHurricaneAmount
    {
        get => GetBoosterAmount(BoosterType.Hurricane);
        set => SetBoosterAmount(BoosterType.Hurricane, value);
    }

    /// <summary>Moves the player to this wave and its castle, as if they had won all waves before it.</summary>
    /// <param name="wave">The next wave to be played, counted from 1 across all castles.</param>
    public void ReplaceWave(int wave, GameConfiguration config)
    {
        var won = Level = Math.Max(1, wave) - 1;
        foreach (var castle in config.collections.castles)
        {
            CastleWaves[castle.Id] = Math.Min(won, config.WavesOf(castle.Id));
            won -= CastleWaves[castle.Id];
        }

        Castle = this.FurthestCastle(config);
        WaveReplaced?.Invoke();
    }

    public int GetBoosterAmount(BoosterType boosterType) => boosters.GetValueOrDefault(boosterType);

    public void SetBoosterAmount(BoosterType boosterType, int amount)
    {
        boosters[boosterType] = amount;
        EventBoosterPay?.Invoke(boosterType, amount);
    }

    public bool HasReached(int wave) => HasReached(wave, Castle);

    public bool HasReached(int wave, int castle) => wave <= CastleWaves.GetValueOrDefault(castle) + 1;

    public void IncrementBooster(BoosterType boosterType, int amount) =>
        SetBoosterAmount(boosterType, GetBoosterAmount(boosterType) + amount);
}
