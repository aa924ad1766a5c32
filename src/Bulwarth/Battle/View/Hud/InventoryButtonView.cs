/*
 * Mirrors one inventory slot as a button. Assigning Item swaps the button's sprite and animates
 * the picture on it: Take pops a new item in, and LetGo lifts and fades the old one out.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>One of the commandant's hands. A tap throws away what it holds.</summary>
public sealed class InventoryButtonView : ButtonView
{
    private const float ItemWidth = 37, LeaveSeconds = 0.2f;

    private readonly Picture item = new() { Width = ItemWidth, Active = false };

    public InventoryButtonView(BattleWorld world, Entity slot) : base(Sprites.Battle.Hud.HandEmpty, world, slot) =>
        Face.Add(item);

    public InventoryItemType Item
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Face.Sprite = value == InventoryItemType.None ? Sprites.Battle.Hud.HandEmpty : Sprites.Battle.Hud.Hand;
            // Tweens of the previous change would otherwise go on moving and fading the picture
            // that Take has just reset.
            item.KillTweens();
            if (value == InventoryItemType.None)
                LetGo();
            else
                Take(value);
        }
    }

    private void Take(InventoryItemType taken)
    {
        item.Sprite = ItemViewConfig.Sprite(taken);
        item.Active = true;
        // LetGo ends with the picture transparent, raised by 20 and shrunk, so these values must
        // be restored before it's shown again.
        item.Alpha = 1;
        item.Position = Vector2.Zero;
        item.Scale = new Vector2(0.4f);
        item.ScaleTo(1, 0.3f).With(Ease.OutBack);
    }

    private void LetGo()
    {
        item.SlideToY(-20, LeaveSeconds).With(Ease.InQuad);
        item.ScaleTo(0.6f, LeaveSeconds);
        item.FadeTo(0, LeaveSeconds).With(Ease.InQuad).OnEnd(() => item.Active = false);
    }
}
