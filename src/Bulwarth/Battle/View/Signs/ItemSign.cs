/*
 * Stacks an item's picture on a disc; setting Item looks up the sprite and the disc's tint in
 * ItemViewConfig, and a repeated value returns early, before either lookup.
 */
namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>A round sign with an item on it.</summary>
public sealed class ItemSign : SceneObject
{
    private readonly Picture disc = new(Sprites.Battle.Signs.Item);
    private readonly Picture picture = new() { Scale = new Vector2(0.64f) };

    public ItemSign()
    {
        Add(disc);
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
            picture.Sprite = ItemViewConfig.Sprite(value);
            disc.Tint = ItemViewConfig.Hue(value);
        }
    }
}
