namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>Names the item that a defender or the obelisk needs, on a plate no wider than a tower. Hidden at first.</summary>
public sealed class WrongItemController : SceneObject
{
    private readonly Picture itemIcon = new() { Width = 18, KeepsAspect = true, Height = 18 };
    private readonly Label hintMessage = new()
    {
        Style = new TextStyle(9, Weight.Black) { Color = Color.White, Case = LetterCase.Capitals }, MaxWidth = 46,
    };

    public WrongItemController()
    {
        Active = false;
        AddComponent(new Pop());
        Add(new Pill(Theme.Outline, radius: 7)
        {
            Padding = new Insets(3, 1, 5, 2), Spacing = 2, MinHeight = 24, Children = [itemIcon, hintMessage],
        });
    }

    public void Show(InventoryItemType item)
    {
        itemIcon.Sprite = ItemViewConfig.Sprite(item);
        hintMessage.Text = Texts.NeedItemHint(ItemViewConfig.Name(item));
        Active = true;
    }
}
