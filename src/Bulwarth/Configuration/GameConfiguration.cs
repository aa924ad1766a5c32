namespace Tarrowind.Bulwarth.Configuration;

/// <summary>The game's balance in numbers: enemies, upgrades, prices, rewards. Loaded at the start.</summary>
public sealed class GameConfiguration : BaseConfiguration
{
    public const string MainFile = "main_defaults.json", WavesFile = "waves_defaults.json", OffersFile = "offers_defaults.json";

    public Data data { get; private set; } = null!;

    public Collections collections { get; private set; } = null!;

    public bool initialized { get; private set; }

    public BoosterBase Booster(BoosterType type) => collections.boosters[(int)type];

    public WallUnitBase Unit(WallUnitType kind) => collections.units[(int)kind];

    /// <summary>Whether a boss comes in this wave. Beyond the last wave, the last one repeats.</summary>
    public bool IsBossWave(int wave) => data.bossWaves.Contains(collections.waves.At(wave).Id);

    /// <exception cref="ConfigurationException">Something is missing or of the wrong kind.</exception>
    public void Init(string mainConfigString, string wavesConfigString, string offersConfigString)
    {
        List<string> faults = [];
        var main = ConfigNode.Parse(MainFile, mainConfigString, faults);
        var waves = ConfigNode.Parse(WavesFile, wavesConfigString, faults);
        var offers = ConfigNode.Parse(OffersFile, offersConfigString, faults);

        Initialize(main);
        data = new Data(main["data"]);
        collections = new Collections(main["collections"], waves, offers);
        initialized = faults.Count == 0 ? true : throw new ConfigurationException(faults);
    }
}
