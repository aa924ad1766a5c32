namespace Tarrowind.Bulwarth.World;

/// <summary>Which castle the player is in, and which are open to them.</summary>
public static class Castles
{
    /// <summary>The record of the castle that the player is in.</summary>
    public static CastleBase Castle(this GameConfiguration config, IBattleSaveState battles) =>
        config.collections.castles[battles.Castle];

    /// <summary>The first castle always is; every other opens with enough waves won in the one before it.</summary>
    public static bool IsOpen(this BattleSaveState battles, int castle, GameConfiguration config) =>
        castle == 1
        || battles.CastleWaves.GetValueOrDefault(castle - 1) + 1 >= config.collections.castles.GetById(castle)?.unlockLevel;

    /// <summary>The last open one, where the way goes on.</summary>
    public static int FurthestCastle(this BattleSaveState battles, GameConfiguration config)
    {
        var furthest = 1;
        while (battles.IsOpen(furthest + 1, config))
            furthest++;
        return furthest;
    }

    /// <summary>The furthest castle. None once the player is there or has won a wave there.</summary>
    public static int? NewCastle(this BattleSaveState battles, GameConfiguration config)
    {
        var furthest = battles.FurthestCastle(config);
        return furthest == battles.Castle || battles.CastleWaves.GetValueOrDefault(furthest) > 0 ? null : furthest;
    }

    /// <summary>Victories in the player's castle still lead to the next one. In the last castle they always do.</summary>
    public static bool IsOnTheWay(this IBattleSaveState battles, GameConfiguration config) =>
        battles.CastleWave < config.WavesOf(battles.Castle);

    /// <summary>
    /// The wave that is fought next, counted through all castles. A castle that has opened the next one keeps its last wave: those
    /// of the way would crush its walls.
    /// </summary>
    public static int NextWave(this IBattleSaveState battles, GameConfiguration config) =>
        battles.IsOnTheWay(config)
            ? battles.Wave
            : Enumerable.Range(1, battles.Castle).Sum(castle => config.WavesOf(castle));

    /// <summary>The next wave of that castle as the player sees it: each castle begins at 1.</summary>
    public static int NextWaveIn(this BattleSaveState battles, int castle, GameConfiguration config) =>
        Math.Min(battles.CastleWaves.GetValueOrDefault(castle) + 1, config.WavesOf(castle));

    /// <summary>
    /// Counts a victory. Enemies, bosses and announcements follow the level, so it rises only on the way: victories in an old
    /// castle must not make the next castles harder. With the wave that introduces a booster comes one of it, for its lesson.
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

    /// <summary>The victories that led on, of all that the castles have seen.</summary>
    public static int CountWavesOnTheWay(this BattleSaveState battles, GameConfiguration config) =>
        battles.CastleWaves.Sum(castle => Math.Min(castle.Value, config.WavesOf(castle.Key)));

    /// <summary>What simulated players do in place of a look at the map: go to the next castle as soon as it opens.</summary>
    public static void MoveOn(this BattleSaveState battles, GameConfiguration config)
    {
        if (battles.IsOpen(battles.Castle + 1, config))
            battles.Castle++;
    }

    /// <summary>So many lead to the next castle. After the last one there is no end.</summary>
    public static int WavesOf(this GameConfiguration config, int castle) =>
        config.collections.castles.GetById(castle + 1)?.unlockLevel - 1 ?? int.MaxValue;
}
