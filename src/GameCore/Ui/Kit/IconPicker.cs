namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Lets the player browse pictures, such as a clan's, or pick one at random.</summary>
public class IconPicker : Row
{
    private readonly IReadOnlyList<SpriteId> pictures;
    private readonly Picture picture;

    /// <param name="pictures">The pictures to choose from; at least one.</param>
    /// <param name="chance">Picks the picture when the player clicks the dice.</param>
    /// <param name="size">Width of the picture. The rays behind it are a third larger.</param>
    public IconPicker(IReadOnlyList<SpriteId> pictures, Random chance, float size)
    {
        this.pictures = pictures;
        Spacing = 2;
        Add(new RoundButton(Sprites.Icons.Back, () => Index--) { Look = ButtonLook.SmallRoundWood });
        Add(new Widget
        {
            Size = new Vector2(size * 1.34f),
            Children =
            [
                new Picture(Sprites.Kit.Rays) { Anchor = Anchor.Fill, Floating = true },
                picture = new Picture(pictures[0]) { Width = size },
                new RoundButton(Sprites.Icons.Dice, () => Index += chance.Next(1, pictures.Count))
                {
                    Look = ButtonLook.SmallRoundNeutral, Position = new Vector2(size, -size) * 0.46f,
                },
            ],
        });
        Add(new RoundButton(Sprites.Icons.Back, () => Index++) { Look = ButtonLook.SmallRoundWood, IsMirrored = true });
    }

    /// <summary>Raised whenever <see cref="Index"/> is set, by the player or not.</summary>
    public event Action? OnIconChange;

    /// <summary>Wraps around at both ends.</summary>
    public int Index
    {
        get;
        set
        {
            field = (value % pictures.Count + pictures.Count) % pictures.Count;
            picture.Sprite = pictures[field];
            if (IsRunning)
            {
                picture.KillTweens();
                picture.Scale = new Vector2(0.85f);
                picture.ScaleTo(1, 0.2f).With(Ease.OutBack).InRealTime();
            }

            OnIconChange?.Invoke();
        }
    }
}
