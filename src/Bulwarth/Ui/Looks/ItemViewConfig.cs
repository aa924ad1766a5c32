/*
 * Looks up the sprite, colour and name of a carried item in three separate switches over the same
 * type. The three list the same six items, so a new item needs an arm in each of them. A forgotten
 * arm raises no error, because the fallback quietly takes over.
 */
namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>Pictures, colours and names of the items that the commandant carries.</summary>
public static class ItemViewConfig
{
    /// <summary>
    /// An unlisted item gives the default sprite id, not null, so a null check can't reveal that
    /// the picture is missing.
    /// </summary>
    public static SpriteId Sprite(InventoryItemType item) => item switch
    {
        InventoryItemType.Arrows => Sprites.Battle.Items.Arrows,
        InventoryItemType.Bottles => Sprites.Battle.Items.Mana,
        InventoryItemType.Projectile => Sprites.Battle.Items.Knives,
        InventoryItemType.FirstAid => Sprites.Battle.Items.FirstAid,
        InventoryItemType.Water => Sprites.Battle.Items.Water,
        InventoryItemType.MagicHeal => Sprites.Battle.Items.MagicHeal,
        _ => default,
    };

    /// <summary>The colour of the building that makes the item, for the signs that show it.</summary>
    public static Color Hue(InventoryItemType item) => item switch
    {
        InventoryItemType.Arrows => Color.Hex(0xB4E8A4),
        InventoryItemType.Bottles => Color.Hex(0x8FC1FF),
        InventoryItemType.Projectile => Color.Hex(0xFFBE73),
        InventoryItemType.FirstAid => Color.Hex(0xFF93A5),
        InventoryItemType.Water => Color.Hex(0xA8E4FF),
        InventoryItemType.MagicHeal => Color.Hex(0xCDA2FF),
        _ => Color.White,
    };

    /// <summary>
    /// An unlisted item gets the default phrase here, while Hue gives it white.
    /// </summary>
    public static Phrase Name(InventoryItemType item) => item switch
    {
        InventoryItemType.Arrows => Texts.NeedItemArrows,
        InventoryItemType.Bottles => Texts.NeedItemMana,
        InventoryItemType.Projectile => Texts.NeedItemKnives,
        InventoryItemType.FirstAid => Texts.NeedItemFirstAid,
        InventoryItemType.Water => Texts.NeedItemWater,
        InventoryItemType.MagicHeal => Texts.NeedItemMagic,
        _ => default,
    };
}
