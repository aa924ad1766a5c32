namespace Tarrowind.Bulwarth.World;

/// <summary>The player's way from castle to castle.</summary>
public static class Castles
{
    /// <summary>Takes him to the next castle, if he has won enough waves of this one.</summary>
    public static bool MoveOn(this BattleSaveState battles, GameConfiguration config)
    {
        if (config.collections.castles.GetById(battles.Castle + 1) is not { } next || battles.CastleWave + 1 < next.unlockLevel)
            return false;
        battles.Castle = next.Id;
        return true;
    }
}
