using static Tarrowind.Bulwarth.Saving.BattleSaveManager;

namespace Tarrowind.Bulwarth.Saving;

/// <summary>Tells a save by its castle, wave and purse before it is loaded.</summary>
public static class SavedWaves
{
    public static IEnumerable<Phrase> Describe(Save save)
    {
        var (battle, purse) = (save.EntryOf(battleKey), save.EntryOf(ShoppingManager.Key));
        var castle = battle[castleKey].GetIntOrDefault(1);
        var won = battle[wavesKey].FirstOrDefault(entry => entry[castleKey].AsInt() == castle)?[waveKey].AsInt() ?? 0;
        var battles = new BattleSaveState { CastleWaves = { [castle] = won } };
        return Describe(castle, battles.NextWaveIn(castle, ConfigurationFiles.LoadBuiltIn()),
            ShoppingManager.Read(purse, ShoppingManager.MoneyKey), ShoppingManager.Read(purse, ShoppingManager.CrystalsKey));
    }

    public static IEnumerable<Phrase> Describe(int castle, int wave, double gold, double crystals) =>
    [
        Phrase.Words("{0}, {1} {2}", Texts.CityCastle(castle), Texts.CityWave, wave),
        Phrase.Words("{0} {1}  {2} {3}", Sprites.Icons.Gold, AmountUtils.ToPrettyString(gold),
            Sprites.Icons.Crystal, AmountUtils.ToPrettyString(crystals)),
    ];
}
