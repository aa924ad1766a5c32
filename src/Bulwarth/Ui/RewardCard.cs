/*
 * Builds a card from a picture on rays, an amount and a name: the wide form sets the texts beside
 * the picture, the narrow one below it. The constructor does the whole layout, and the init
 * properties, which run after it, only alter the background and the rays, so they work with both
 * forms.
 */
namespace Tarrowind.Bulwarth.UI;

/// <summary>Something that the player has won, in rays of light.</summary>
public sealed class RewardCard : Column
{
    private static readonly TextStyle amounts = Theme.Bright(19) with { OutlineWidth = 1.4f, Drop = 1, Spacing = 0.8f };
    private static readonly TextStyle letters = new(9, Weight.Black) { Color = Theme.FaintInk };
    /// <summary>
    /// Must stay below the two styles it copies, as static fields are initialised in the order they
    /// are written.
    /// </summary>
    private static readonly TextStyle wideAmounts = amounts with { Size = 24 }, wideLetters = letters with { Size = 12 };

    /// <summary>
    /// Holds the reward's picture as its child, in both forms.
    /// </summary>
    private readonly Picture rays = new(Sprites.Kit.Rays);

    /// <param name="isWide">For a card with at most one other beside it.</param>
    public RewardCard(SpriteId picture, Phrase amount, Phrase name, bool isWide = false)
    {
        Background = Sprites.Kit.Card;
        if (isWide)
        {
            Size = new Vector2(178, 106);
            Padding = new Insets(8, 0, 8, 5);
            rays.Width = 82;
            rays.Add(new Picture(picture) { Width = 68 });
            Add(new Row
            {
                Spacing = 2,
                Children =
                [
                    rays,
                    new Column { Children = [new TextLine(wideAmounts, amount), new TextLine(wideLetters, name) { MaxWidth = 78 }] },
                ],
            });
            // Leaves before the narrow layout, which would overwrite the size and add the texts
            // again.
            return;
        }

        Padding = new Insets(6, 11, 6, 0);
        Spacing = -1.5f;
        Align = Align.Top;
        Size = new Vector2(84, 106);
        rays.Add(new Picture(picture) { Width = 53 });
        // The amount covers the lower rays.
        Add(new Column { Spacing = -3, Children = [rays, new TextLine(amounts, amount)] });
        Add(new TextLine(letters, name) { MaxWidth = 72 });
    }

    public bool HasRays
    {
        // Made transparent rather than removed, because the reward's picture hangs on the rays.
        init => rays.Tint = Color.White.WithAlpha(value ? 1 : 0);
    }

    /// <summary>Highlights something that the player rarely gets.</summary>
    public bool IsNew
    {
        init
        {
            // Changes the sprite but not the tint, so IsNew and HasRays can be set in either
            // order.
            Background = value ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
            rays.Sprite = value ? Sprites.Kit.RaysNew : Sprites.Kit.Rays;
        }
    }

    /// <summary>Crosses the reward out.</summary>
    public bool IsLost
    {
        init
        {
            if (value)
                rays.Add(new Picture(Sprites.Icons.Cross) { Width = 50 });
        }
    }
}
