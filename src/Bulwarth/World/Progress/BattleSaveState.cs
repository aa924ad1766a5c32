namespace Tarrowind.Bulwarth.Saving;

public interface IBattleSaveState
{
    /// <summary>Waves won on the way through the castles.</summary>
    int Level { get; set; }

    /// <summary>The castle that the player is in, counted from 1.</summary>
    int Castle { get; set; }

    /// <summary>Waves won in that castle, also after it has opened the next.</summary>
    int CastleWave { get; set; }

    /// <summary>
    /// The next wave on the way, counted through all castles. Unlocks go by it. In an old castle another one is fought:
    /// <see cref="Castles.NextWave"/>.
    /// </summary>
    int Wave { get; }

    void IncrementBooster(BoosterType boosterType, int amount);

    /// <summary>What opens with this wave of the player's castle is open. Each castle begins at 1.</summary>
    bool HasReached(int wave);
}

/// <summary>How far the player has come in their battles, and the boosters that they have in stock.</summary>
public sealed class BattleSaveState : IBattleSaveState
{
    private readonly Dictionary<BoosterType, int> boosters = [];
    private PInt level;
    private PInt castle = 1;

    public delegate void BoosterPay(BoosterType boosterType, int amount);

    /// <summary>A stock has changed; told with what there is now.</summary>
    public event BoosterPay? EventBoosterPay;

    public event Action? LevelChanged;

    /// <summary>The player has gone to another castle.</summary>
    public event Action<BattleSaveState>? CastleChosen;

    /// <summary>The player stands before another wave without having fought for it.</summary>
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
        get => VisitedMine ?? castle;
        set
        {
            (castle, VisitedMine) = (value, null);
            CastleChosen?.Invoke(this);
        }
    }

    /// <summary>
    /// The castle in whose mine the player is, after the map has led them there. Their town, and the save, stay with
    /// <see cref="Home"/>.
    /// </summary>
    public int? VisitedMine { get; set; }

    /// <summary>The castle that the player has chosen to defend.</summary>
    public int Home => castle;

    public int CastleWave
    {
        get => CastleWaves.GetValueOrDefault(Castle);
        set => CastleWaves[Castle] = value;
    }

    public int Wave => Level + 1;

    /// <summary>The last victory has brought something that the player has not been told of yet.</summary>
    public bool HasNews { get; set; }

    /// <summary>Waves won, by castle.</summary>
    public Dictionary<int, int> CastleWaves { get; set; } = [];

    /// <summary>When gold was last taken from the mine of each castle, in seconds lived since the first launch.</summary>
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

    /// <summary>Puts the player where the way through the castles leads to this wave, as if they had won all before it.</summary>
    /// <param name="wave">The next one to be played, counted from 1 through all castles.</param>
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

    public bool HasReached(int wave) => wave <= CastleWave + 1;

    public void IncrementBooster(BoosterType boosterType, int amount) =>
        SetBoosterAmount(boosterType, GetBoosterAmount(boosterType) + amount);
}
