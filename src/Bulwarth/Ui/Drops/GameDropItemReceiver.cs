namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Stands on the picture of a counter that grows by one kind of thing.</summary>
public sealed class GameDropItemReceiver(GameDropItemType dropType) : DropItemReceiver
{
    public override string DropTag => GameDropItemData.GameTag;

    public override bool TypeEquals(DropItemData itemData) => itemData is GameDropItemData game && game.DropType == dropType;
}
