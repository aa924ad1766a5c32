namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>What the commandant carries.</summary>
public static class ItemViewConfig
{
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
