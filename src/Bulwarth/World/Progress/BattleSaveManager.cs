namespace Tarrowind.Bulwarth.Saving;

/// <summary>Stores the player's battle progress in the save.</summary>
/// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
public sealed class BattleSaveManager(
    BattleSaveState state, GameConfiguration config, ISaveProvider saveManager, Func<long> totalTime) : ISaveable
{
    internal const string battleKey = "battle";

    private const string levelKey = "level", castleKey = "castle", waveKey = "wave", timeKey = "time",
        superSpeedKey = "super_speed", superDamageKey = "super_damage", superProductionKey = "super_prod",
        magicWandKey = "magic_wand", hurricaneKey = "hurricane", wavesKey = "waves", timesKey = "times",
        bonusWaveKey = "wave_level", onTheWayKey = "level_on_the_way", newsKey = "has_news";

    /// <summary>Waves won, by castle.</summary>
    /// <param name="battle">The <c>battle</c> record of a save.</param>
    public static Dictionary<int, int> ReadWaves(JSONNode battle)
    {
        var waves = new Dictionary<int, int>();
        foreach (var entry in battle[wavesKey])
            waves[entry[castleKey].AsInt()] = entry[waveKey].AsInt();
        return waves;
    }

    /// <summary>Call once, when the configuration and the save are loaded.</summary>
    public void Initialize()
    {
        saveManager.AddSaveable(this);
        var data = saveManager.GetSaveDataByKey(battleKey)?.Data ?? JSONNode.Object();

        state.Level = data[levelKey].AsInt();
        state.Castle = Configured(data[castleKey].GetIntOrDefault(1));
        state.HasNews = data[newsKey].AsBool();
        foreach (var booster in Enum.GetValues<BoosterType>())
            state.SetBoosterAmount(booster, data[KeyOf(booster)].AsInt());

        // Castles missing from this configuration stay in the save: a later one may bring them back.
        state.CastleWaves = ReadWaves(data);
        state.CastleTakeMoneyTimes = [];
        foreach (var entry in data[timesKey])
            state.CastleTakeMoneyTimes[entry[castleKey].AsInt()] = entry[timeKey].AsLong();

        // The first castle's mine begins full, all others empty.
        foreach (var castle in config.collections.castles)
        {
            state.CastleWaves.TryAdd(castle.Id, 0);
            if (!state.CastleTakeMoneyTimes.ContainsKey(castle.Id))
                state.CastleTakeMoneyTimes[castle.Id] = castle.Id == 1 ? 0 : totalTime();
        }

        // Older saves also count extra wins in earlier castles, which made the next waves too hard.
        if (!data[onTheWayKey].AsBool() && state.Level == state.CastleWaves.Values.Sum())
            state.Level = state.CountWavesOnTheWay(config);
    }

    /// <summary>Moves the player to another wave, if the bonus code contains one.</summary>
    public void ReplaceBasicParameters(JSONNode data)
    {
        if (data.Has(bonusWaveKey))
            state.ReplaceWave(data[bonusWaveKey].AsInt(), config);
    }

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data[levelKey] = state.Level;
        data[onTheWayKey] = true;
        data[castleKey] = state.Castle;
        if (state.HasNews)
            data[newsKey] = true;
        foreach (var booster in Enum.GetValues<BoosterType>())
            data[KeyOf(booster)] = state.GetBoosterAmount(booster);
        data[wavesKey] = JSONNode.Array(state.CastleWaves.Select(wave => Entry(wave.Key, waveKey, wave.Value)));
        data[timesKey] = JSONNode.Array(state.CastleTakeMoneyTimes.Select(time => Entry(time.Key, timeKey, time.Value)));
        return new SaveData(battleKey, data);
    }

    private static string KeyOf(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => superSpeedKey,
        BoosterType.SuperDamage => superDamageKey,
        BoosterType.SuperProduction => superProductionKey,
        BoosterType.MagicWand => magicWandKey,
        BoosterType.Hurricane => hurricaneKey,
        _ => throw new ArgumentException($"{booster} has no key in the save"),
    };

    private static JSONNode Entry(int castle, string key, long value)
    {
        var entry = JSONNode.Object();
        entry[castleKey] = castle;
        entry[key] = value;
        return entry;
    }

    /// <summary>The closest castle that exists: a save may come from a game with more of them.</summary>
    private int Configured(int castle) =>
        Math.Clamp(castle, config.collections.castles.FirstEntity!.Id, config.collections.castles.Max(known => known.Id));
}
