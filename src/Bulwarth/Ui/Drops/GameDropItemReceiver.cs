namespace Tarrowind.Bulwarth.UI.Drops;

/// <summary>Makes the picture of a counter the target of one kind of reward.</summary>
public sealed class GameDropItemReceiver(GameDropItemType dropType) : DropItemReceiver
{
    public override string DropTag => GameDropItemData.GameTag;

    public override bool TypeEquals(DropItemData itemData) => itemData is GameDropItemData game && game.DropType == dropType;
}
