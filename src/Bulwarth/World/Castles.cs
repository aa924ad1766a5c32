namespace Tarrowind.Bulwarth.World;

/// <summary>Which castle the player is in, and which are open to them.</summary>
public static class Castles
{
    /// <summary>That of the castle that the player is in.</summary>
    public static CastleBase Castle(this GameConfiguration config, IBattleSaveState battles) =>
        config.collections.castles[battles.Castle];

    /// <summary>The first castle always is; every other opens with enough waves won in the one before it.</summary>
    public static bool IsOpen(this BattleSaveState battles, int castle, GameConfiguration config) =>
        castle == 1
        || battles.CastleWaves.GetValueOrDefault(castle - 1) + 1 >= config.collections.castles.GetById(castle)?.unlockLevel;

    /// <summary>What simulated players do in place of a look at the map: go to the next castle as soon as it opens.</summary>
    public static void MoveOn(this BattleSaveState battles, GameConfiguration config)
    {
        if (battles.IsOpen(battles.Castle + 1, config))
            battles.Castle++;
    }
}
