/*
 * Summarizes a save as two lines of text without creating the game's managers. The first overload
 * reads the numbers through the managers' static readers, and the second turns them into phrases.
 */
namespace Tarrowind.Bulwarth.Saving;

/// <summary>Describes a save before it's loaded: the furthest castle and its next wave, then gold and crystals.</summary>
public static class SavedWaves
{
    public static IEnumerable<Phrase> Describe(Save save)
    {
        var config = ConfigurationFiles.LoadBuiltIn();
        var purse = save.EntryOf(ShoppingManager.Key);
        // Only the waves are filled in, because the furthest castle and its next wave are worked
        // out from them and the configuration.
        var battles = new BattleSaveState { CastleWaves = BattleSaveManager.ReadWaves(save.EntryOf(BattleSaveManager.battleKey)) };
        var castle = battles.FurthestCastle(config);
        return Describe(castle, battles.NextWaveIn(castle, config),
            ShoppingManager.Read(purse, ShoppingManager.MoneyKey), ShoppingManager.Read(purse, ShoppingManager.CrystalsKey));
    }

    /// <summary>
    /// Takes plain numbers, so a caller that already has them gets the same two lines without a
    /// save.
    /// </summary>
    public static IEnumerable<Phrase> Describe(int castle, int wave, double gold, double crystals) =>
    [
        Phrase.Words("{0} · {1} {2}", Texts.CityCastle(castle), Texts.CityWave, wave),
        Phrase.Words("{0} {1}  {2} {3}", Sprites.Icons.Gold, AmountUtils.ToPrettyString(gold),
            Sprites.Icons.Crystal, AmountUtils.ToPrettyString(crystals)),
    ];
}
