namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Leafs through pictures, such as those for a clan, one by one or by chance.</summary>
public sealed class IconPicker : Row
{
    private readonly IReadOnlyList<SpriteId> pictures;
    private readonly Tile tile;

    /// <param name="pictures">What there is to choose from.</param>
    /// <param name="chance">Picks one when the player throws the dice.</param>
    public IconPicker(IReadOnlyList<SpriteId> pictures, Random chance)
    {
        this.pictures = pictures;
        Spacing = 7;
        tile = new Tile(pictures[0], Color.Hex(0xF0C876), 54);
        tile.Add(new RoundButton(Sprites.Icons.Dice, () => Index += chance.Next(1, pictures.Count))
        {
            Look = ButtonLook.SmallRoundNeutral, Anchor = Anchor.BottomRight.Astride, Position = new Vector2(3, -2),
        });
        Add(new RoundButton(Sprites.Icons.Back, () => Index--) { Look = ButtonLook.SmallRoundWood });
        Add(tile);
        Add(new RoundButton(Sprites.Icons.Back, () => Index++) { Look = ButtonLook.SmallRoundWood, IsMirrored = true });
    }

    /// <summary>Goes round at both ends.</summary>
    public int Index
    {
        get;
        set
        {
            field = (value % pictures.Count + pictures.Count) % pictures.Count;
            tile.Picture = pictures[field];
        }
    }
}
