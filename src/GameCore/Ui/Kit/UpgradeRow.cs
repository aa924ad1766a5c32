/*
 * Builds a card from a picture, a title above the change, the price buttons, a badge for the last
 * step and a cover, all created once in the constructor. Afterwards only their visibility changes,
 * and Dress alone decides it, except for the button in front of the picture, which follows Next.
 * The setters of Change, IsDone and LockedUntil store their value and then call Dress, so their
 * order doesn't matter. A lock outranks the finished state, which outranks prices and change.
 */
using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Something that can be made better: what it is, what the next step changes, and the buttons that buy it.</summary>
public sealed class UpgradeRow : Row
{
    private static readonly TextStyle beforeStyle = new(15, Weight.Black) { Color = Theme.FaintInk, Case = LetterCase.Upper };
    private static readonly TextStyle afterStyle = new(17, Weight.Black) { Color = Theme.Gain, Case = LetterCase.Upper };
    private static readonly TextStyle doneStyle = new(14, Weight.Black) { Color = Theme.FaintInk };

    private readonly TextLine title = new(Theme.Heading);
    private readonly Label before = new() { Style = beforeStyle }, after = new() { Style = afterStyle };
    private readonly Widget change, done;
    private readonly Row prices = new() { Spacing = 5 };
    private readonly LockedCover cover = new();
    private RoundButton? next;

    public UpgradeRow(Tile picture)
    {
        Picture = picture;
        Background = Sprites.Kit.Card;
        Padding = new Borders(8, 4, 8, 6);
        Spacing = 10;
        Height = 72;
        change = new Pill(Color.Hex(0xEED7A6), radius: 7)
        {
            Height = 24, Spacing = 5, Padding = new Borders(9, 0, 9, 0),
            Children = [before, new Picture(Sprites.Icons.ArrowRight) { Width = 15 }, after],
        };
        done = new Pill(Color.Hex(0xE6CB95), radius: 8)
        {
            Size = new Vector2(197, 46), Spacing = 4,
            Children = [new Picture(Sprites.Icons.Star) { Width = 29 }, new TextLine(doneStyle, Texts.UpgradeMax)],
        };
        Add(picture);
        Add(new Column { FlexibleWidth = 1, Align = Align.Left, Spacing = 3, Children = [title, change] });
        Add(prices);
        Add(done);
        Add(cover);
        Dress();
    }

    public Tile Picture { get; }

    public Phrase Title
    {
        get => title.Text;
        set => title.Text = value;
    }

    /// <summary>What the next step turns into what.</summary>
    public (Phrase Before, Phrase After) Change
    {
        get => (before.Text, after.Text);
        set
        {
            (before.Text, after.Text) = value;
            // Dress reads the new After text, so it has to run after both texts are stored.
            Dress();
        }
    }

    public IReadOnlyList<PriceButton> Prices
    {
        init
        {
            foreach (var price in value)
                prices.Add(price);
        }
    }

    /// <summary>Before the picture: shows another upgrade in this place. Without one there is no button.</summary>
    public Action? Next
    {
        get;
        set
        {
            field = value;
            // The first assignment creates the button, even if it is null; later ones reuse it and
            // only show or hide it.
            next ??= AddNext();
            next.Active = value != null;
        }
    }

    /// <summary>Green: the other upgrade can be bought.</summary>
    public bool IsNextAffordable
    {
        // Does nothing before Next has been assigned, because there is no button to colour yet. In
        // an object initializer, Next must therefore come first.
        set => next?.Look = value ? ButtonLook.SmallRoundGo : ButtonLook.SmallRoundNeutral;
    }

    /// <summary>There is no further step.</summary>
    public bool IsDone
    {
        get;
        set
        {
            field = value;
            Dress();
        }
    }

    /// <summary>What opens the row; empty when it is open. Before that prices and values are nobody's business.</summary>
    public Phrase LockedUntil
    {
        get => cover.Condition;
        set
        {
            cover.Condition = value;
            Dress();
        }
    }

    private RoundButton AddNext()
    {
        // Reads Next at the moment of the click, so a replaced action takes effect without a new
        // button.
        var button = Add(new RoundButton(Sprites.Icons.Refresh, () => Next?.Invoke()) { Look = ButtonLook.SmallRoundNeutral });
        button.SiblingIndex = 0;
        return button;
    }

    private void Dress()
    {
        // For an open row with After set to "20", prices and change show. IsDone = true swaps both
        // for the badge, and a non-empty LockedUntil hides all three under the cover.
        var isOpen = LockedUntil.IsEmpty;
        cover.Active = !isOpen;
        done.Active = isOpen && IsDone;
        prices.Active = isOpen && !IsDone;
        // Without an After text there is nothing to compare, so the prices stand without the
        // change.
        change.Active = isOpen && !IsDone && !after.Text.IsEmpty;
    }
}
