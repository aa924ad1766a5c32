/*
 * Supplies the picture of the game's own drops, chosen by drop type: both currencies take theirs
 * from the framework's configured icon packs, perks from the game's sprites.
 */
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Features.DropItemSystem;

namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Knows what the things look like that are won in the game.</summary>
public sealed class GameDropItemViewBuilder : DropItemViewBuilder
{
    public override string DropTag => GameDropItemData.GameTag;

    /// <summary>
    /// Item data of another class becomes null in the cast, matches no case and gets the default
    /// sprite id.
    /// </summary>
    protected override SpriteId TakeSprite(DropItemData itemData) => (itemData as GameDropItemData)?.DropType switch
    {
        GameDropItemType.SoftCurrency or GameDropItemType.SoftCurrencyUI => KRGC.Features.CoreDefaults().SoftCurrencyIconPack.BigIcon,
        GameDropItemType.HardCurrency or GameDropItemType.HardCurrencyUI => KRGC.Features.CoreDefaults().HardCurrencyIconPack.SmallIcon,
        GameDropItemType.Perk or GameDropItemType.PerkUI => Sprites.Icons.Skill,
        _ => default,
    };
}
