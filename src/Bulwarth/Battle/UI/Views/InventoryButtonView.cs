/*
 * Shows what a hand holds: setting Item swaps the button's face between the empty and the filled
 * hand, then pops the item's picture in on top.
 */
using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Entities;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>One of the commandant's hands. A tap throws away what it holds.</summary>
public sealed class InventoryButtonView : ButtonView
{
    private const float ItemWidth = 37;

    private readonly Picture item = new() { Width = ItemWidth, Active = false };

    public InventoryButtonView(BattleWorld world, Entity slot) : base(Sprites.Battle.Hud.HandEmpty, world, slot) => Face.Add(item);

    public InventoryItemType Item
    {
        get;
        set
        {
            // Setting the same item again must not restart the pop-in.
            if (field == value)
                return;
            field = value;
            Face.Sprite = value == InventoryItemType.None ? Sprites.Battle.Hud.HandEmpty : Sprites.Battle.Hud.Hand;
            // A second item can arrive within the 0.3 seconds of the last pop-in, whose tween
            // would then compete for the scale set below.
            item.KillTweens();
            item.Active = value != InventoryItemType.None;
            if (!item.Active)
                return;
            item.Sprite = PictureOf(value);
            item.Scale = new Vector2(0.4f);
            // Grows from 0.4 to slightly above full size, then settles at 1.
            item.ScaleTo(1, 0.3f).With(Ease.OutBack);
        }
    }

    /// <summary>
    /// None doesn't get here, as the setter returns first. A type without its own arm shows the
    /// magic heal.
    /// </summary>
    private static SpriteId PictureOf(InventoryItemType item) => item switch
    {
        InventoryItemType.Arrows => Sprites.Battle.Items.Arrows,
        InventoryItemType.Bottles => Sprites.Battle.Items.Mana,
        InventoryItemType.Projectile => Sprites.Battle.Items.Knives,
        InventoryItemType.FirstAid => Sprites.Battle.Items.FirstAid,
        InventoryItemType.Water => Sprites.Battle.Items.Water,
        _ => Sprites.Battle.Items.MagicHeal,
    };
}
