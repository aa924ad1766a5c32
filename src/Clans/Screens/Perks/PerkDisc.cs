/*
 * Stacks a background, a perk's picture and a padlock, and switches all three together when the
 * perk is locked.
 */
namespace Tarrowind.Clans.Screens.Perks;

/// <summary>The picture of a perk on a round background.</summary>
public sealed class PerkDisc : Widget
{
    private readonly Picture ground = new(Sprites.Kit.Perk) { Anchor = Anchor.Fill }, picture, padlock;

    /// <summary>
    /// The parts scale with size: at 100, the picture is 70 wide and the padlock 42. The disc
    /// starts unlocked.
    /// </summary>
    public PerkDisc(SpriteId picture, float size)
    {
        Size = new Vector2(size);
        Children =
        [
            ground,
            this.picture = new Picture(picture) { Width = size * 0.7f },
            padlock = new Picture(Sprites.Icons.Lock)
            {
                Width = size * 0.42f, Position = new Vector2(0.37f, -0.33f) * size, Active = false,
            },
        ];
    }

    public SpriteId Picture
    {
        get => picture.Sprite;
        set => picture.Sprite = value;
    }

    /// <summary>
    /// The padlock's Active flag is itself the stored state, so nothing else needs to be kept in
    /// step.
    /// </summary>
    public bool IsLocked
    {
        get => padlock.Active;
        set
        {
            padlock.Active = value;
            picture.IsGrey = value;
            ground.Sprite = value ? Sprites.Kit.PerkLocked : Sprites.Kit.Perk;
        }
    }
}
