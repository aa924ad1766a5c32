/*
 * Describes flying currency to the drop item system. A data object carries its currency and start
 * position, a receiver accepts a single currency, and the view builder picks the icon from the
 * clan settings. All of them use one tag, and tell coins from crystals by DropType.
 */
using Tarrowind.GameCore.Features.DropItemSystem;

namespace Tarrowind.Clans.Screens.Window;

public enum ClanDropItemType
{
    SoftCurrency = 0,
    HardCurrency = 1,
}

/// <summary>Coins or crystals that fly across the clans window.</summary>
public abstract class ClanDropItemData(ClanDropItemType dropType, Vector2 globalPos, Camera? targetCamera)
    : DropItemData(Tag, globalPos, targetCamera, separationRadius: 0, pauseBetweenItems: -1)
{
    public const string Tag = "core";

    public ClanDropItemType DropType => dropType;

    public override int MinItemsCount => 5;

    public override int MaxItemsCount => 10;
}

public sealed class SoftCurrencyClanDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : ClanDropItemData(ClanDropItemType.SoftCurrency, globalPos, targetCamera);

public sealed class HardCurrencyClanDropItemData(Vector2 globalPos, Camera? targetCamera = null)
    : ClanDropItemData(ClanDropItemType.HardCurrency, globalPos, targetCamera);

public sealed class ClanDropItemReceiver(ClanDropItemType dropType) : DropItemReceiver
{
    public override string DropTag => ClanDropItemData.Tag;

    /// <summary>
    /// Data of another class casts to null, which equals no currency, so it is rejected rather than
    /// throwing.
    /// </summary>
    public override bool TypeEquals(DropItemData itemData) => (itemData as ClanDropItemData)?.DropType == dropType;
}

public sealed class ClanDropItemViewBuilder(ClanFullSettings settings) : DropItemViewBuilder
{
    public override string DropTag => ClanDropItemData.Tag;

    /// <summary>
    /// Foreign data gives null here too and ends in the last case, without a sprite. A new currency
    /// also needs its own case, or it gets none.
    /// </summary>
    protected override SpriteId TakeSprite(DropItemData itemData) => (itemData as ClanDropItemData)?.DropType switch
    {
        ClanDropItemType.SoftCurrency => settings.softCurPack.SmallIcon,
        ClanDropItemType.HardCurrency => settings.hardCurPack.SmallIcon,
        _ => SpriteId.None,
    };
}
