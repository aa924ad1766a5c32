namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>Names the item that a defender needs.</summary>
public sealed class WrongItemController : Bubble
{
    private readonly Picture itemIcon = new() { Scale = new Vector2(0.62f) };
    private readonly Label hintMessage = new()
    {
        // Beside the bubble: over it, on the upper towers, lies the head-up display.
        Style = Theme.Bright(9) with { Case = LetterCase.Upper }, Anchor = Anchor.Left, Position = new Vector2(18, 0),
    };

    public WrongItemController()
    {
        Add(itemIcon);
        Add(hintMessage);
    }

    public void Show(InventoryItemType item)
    {
        itemIcon.Sprite = ItemViewConfig.Sprite(item);
        hintMessage.Text = Texts.NeedItemHint(ItemViewConfig.Name(item));
        Active = true;
    }
}
