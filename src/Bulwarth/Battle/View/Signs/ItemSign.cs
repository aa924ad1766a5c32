using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>A round sign with an item on it.</summary>
public sealed class ItemSign : SceneObject
{
    private readonly Picture picture = new() { Scale = new Vector2(0.5f) };

    public ItemSign()
    {
        Add(new Picture(Sprites.Battle.Signs.Item));
        Add(picture);
    }

    public InventoryItemType Item
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            picture.Sprite = SpriteOf(value);
        }
    }

    public static SpriteId SpriteOf(InventoryItemType item) => item switch
    {
        InventoryItemType.Arrows => Sprites.Battle.Items.Arrows,
        InventoryItemType.Bottles => Sprites.Battle.Items.Mana,
        InventoryItemType.Projectile => Sprites.Battle.Items.Knives,
        InventoryItemType.FirstAid => Sprites.Battle.Items.FirstAid,
        InventoryItemType.Water => Sprites.Battle.Items.Water,
        InventoryItemType.MagicHeal => Sprites.Battle.Items.MagicHeal,
        _ => default,
    };
}
