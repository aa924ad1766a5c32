namespace Tarrowind.Bulwarth.World;

/// <summary>Which castle the player is in, and which are open to them.</summary>
public static class Castles
{
    /// <summary>The configuration of the player's current castle.</summary>
    public static CastleBase Castle(this GameConfiguration config, IBattleSaveState battles) =>
        config.collections.castles[battles.Castle];

    /// <summary>The first castle is always open. Every other one opens once enough waves are won in the castle before.</summary>
    public static bool IsOpen(this BattleSaveState battles, int castle, GameConfiguration config) =>
        castle == 1
        || battles.CastleWaves.GetValueOrDefault(castle - 1) + 1 >= config.collections.castles.GetById(castle)?.unlockLevel;

    /// <summary>The last castle that is open.</summary>
    public static int FurthestCastle(this BattleSaveState battles, GameConfiguration config)
    {
        var furthest = 1;
        while (battles.IsOpen(furthest + 1, config))
            furthest++;
        return furthest;
    }

    /// <summary>The furthest open castle; null if the player is there or has won a wave there.</summary>
    public static int? NewCastle(this BattleSaveState battles, GameConfiguration config)
    {
        var furthest = battles.FurthestCastle(config);
        return furthest == battles.Castle || battles.CastleWaves.GetValueOrDefault(furthest) > 0 ? null : furthest;
    }

    /// <summary>
    /// Whether victories in the current castle still count towards opening the next one. Always true in the last castle.
    /// </summary>
    public static bool IsOnTheWay(this IBattleSaveState battles, GameConfiguration config) =>
        battles.CastleWave < config.WavesOf(battles.Castle);

    /// <summary>
    /// The wave to be fought next, counted across all castles. Once the next castle is open, the current one repeats its last
    /// wave: later waves would crush its walls.
    /// </summary>
    public static int NextWave(this IBattleSaveState battles, GameConfiguration config) =>
        battles.IsOnTheWay(config)
            ? battles.Wave
            : Enumerable.Range(1, battles.Castle).Sum(castle => config.WavesOf(castle));

    /// <summary>The castle's next wave as the player sees it, counted from 1 in each castle.</summary>
    public static int NextWaveIn(this BattleSaveState battles, int castle, GameConfiguration config) =>
        Math.Min(battles.CastleWaves.GetValueOrDefault(castle) + 1, config.WavesOf(castle));

    /// <summary>
    /// Counts a victory. The level only rises if the next castle isn't open yet. If the next wave introduces a permanent booster,
    /// the player gets one for its lesson.
    /// </summary>
    public static void WinWave(this BattleSaveState battles, GameConfiguration config)
    {
        if (battles.IsOnTheWay(config))
        {
            battles.Level++;
            foreach (var booster in BoosterShop.Permanent.Where(booster => config.Booster(booster).unlockWave == battles.Wave))
                battles.IncrementBooster(booster, 1);
        }

        battles.CastleWave++;
    }

    /// <summary>Waves won in all castles, not counting extra wins in a castle after the next one had opened.</summary>
    public static int CountWavesOnTheWay(this BattleSaveState battles, GameConfiguration config) =>
        battles.CastleWaves.Sum(castle => Math.Min(castle.Value, config.WavesOf(castle.Key)));

    /// <summary>Takes a simulated player to the next castle if it's open.</summary>
    public static void MoveOn(this BattleSaveState battles, GameConfiguration config)
    {
        if (battles.IsOpen(battles.Castle + 1, config))
            battles.Castle++;
    }

    /// <summary>The number of waves to win before the next castle opens; unlimited in the last castle.</summary>
    public static int WavesOf(this GameConfiguration config, int castle) =>
        config.collections.castles.GetById(castle + 1)?.unlockLevel - 1 ?? int.MaxValue;
}
