/*
 * Applies a bonus code to the world's managers, asks for a save, and reports what the player
 * received. ApplyCode first lets OnBonusDataCome change the game, then GiftsOf reads the same
 * "add" node again, only to list it for display. A new kind of content therefore needs a place in
 * both.
 */
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.Tower.Model.Core;
using Tarrowind.Vorn.Modules.Codes;

namespace Tarrowind.Bulwarth.Core;

/// <summary>
/// Gives the player the contents of bonus codes: <c>{"add": {gold, crystals, spins, artifacts}, "replace": {wave_level}}</c>.
/// </summary>
public sealed class BonusCodeReceiver(WorldManagers world) : ICodesAdapter
{
    public bool RequiresRestart(BonusCode code) => false;

    public BonusData ApplyCode(BonusCode code)
    {
        var info = OnBonusDataCome(code.Data);
        // GiftsOf lists no crystals, as hard currency is reported by this number; the cast to long
        // cuts off a fraction, so 10.9 would become 10.
        return new BonusData((long)(double)info.hardCurrency, info.hasOtherContent) { Gifts = [.. GiftsOf(code.Data["add"])] };
    }

    private IEnumerable<BonusGift> GiftsOf(JSONNode add)
    {
        if (add["gold"].AsLong() is > 0 and var gold)
            yield return new(Sprites.Icons.Gold, gold, Texts.OfGold);
        if (add["spins"].AsInt() is > 0 and var spins)
            yield return new(Sprites.Icons.Wheel, spins, Texts.OfSpins.For(spins));
        // An id that the configuration doesn't have is left out, and one that is listed twice
        // gives two gifts of 1.
        foreach (var entry in add["artifacts"])
            if (world.Config.collections.artifacts.GetById(entry["id"].AsInt()) is { } artifact)
                yield return new(ArtifactViewConfig.Sprite(artifact)!.Value, 1, ArtifactViewConfig.Name(artifact));
    }

    private BonusCodeInfo OnBonusDataCome(JSONNode node)
    {
        var info = new BonusCodeInfo();
        if (node.IsAbsent())
            return info;
        if (node["add"] is { IsObject: true } add)
        {
            world.Shopping.AddBasicParameters(add, info);
            world.Fortune.AddBasicParameters(add);
            world.Artifacts.AddBasicParameters(add);
            // Otherwise a code with only spins or artifacts would be used up without telling the player.
            info.hasOtherContent |= add.Has("spins") || add.Has("artifacts");
        }

        if (node["replace"] is { IsObject: true } replace)
        {
            world.Progress.ReplaceBasicParameters(replace);
            info.hasOtherContent = true;
        }

        // Comes after both parts, so that one save holds everything the code changed.
        world.Saves.Save(SavePriority.Default);
        return info;
    }
}
