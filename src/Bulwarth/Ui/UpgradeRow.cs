namespace Tarrowind.Bulwarth.UI;

/// <summary>An upgrade: what it is, what the next step changes, and the buttons that buy it.</summary>
public sealed class UpgradeRow : Row
{
    private static readonly TextStyle beforeStyle = new(15, Weight.Black) { Color = Theme.FaintInk, Case = LetterCase.Capitals };
    private static readonly TextStyle afterStyle = new(17, Weight.Black) { Color = Theme.Gain, Case = LetterCase.Capitals };
    private static readonly TextStyle doneStyle = new(14, Weight.Black) { Color = Theme.FaintInk };

    private readonly TextLine title = new(Theme.Heading);
    private readonly Label before = new() { Style = beforeStyle }, after = new() { Style = afterStyle };
    private readonly Widget change, arrow, done;
    private readonly Row prices = new() { Spacing = 5 };
    private readonly LockedCover cover = new();
    private readonly Picture nextMark = new(Sprites.Kit.BadgeGreen)
    {
        Anchor = Anchor.TopRight.Astride, Position = new Vector2(-2, -2), Scale = new Vector2(0.55f), Active = false,
    };
    private readonly TextLine nextName = new(new TextStyle(9, Weight.Black) { Color = Theme.FaintInk }) { MaxWidth = 42 };
    private readonly Column next;

    public UpgradeRow(Tile picture)
    {
        Picture = picture;
        Background = Sprites.Kit.Card;
        Padding = new Insets(8, 4, 8, 6);
        Spacing = 10;
        Height = 72;
        arrow = new Picture(Sprites.Icons.ArrowRight) { Width = 15 };
        change = new Pill(Color.Hex(0xEED7A6), radius: 7)
        {
            Height = 24, Spacing = 5, Padding = new Insets(9, 0, 9, 0),
            Children = [before, arrow, after],
        };
        done = new Pill(Color.Hex(0xE6CB95), radius: 8)
        {
            Size = new Vector2(197, 46), Spacing = 4,
            Children = [new Picture(Sprites.Icons.Star) { Width = 29 }, new TextLine(doneStyle, Texts.UpgradeMax)],
        };
        var nextButton = new RoundButton(Sprites.Icons.Refresh, () => Next?.Invoke())
        {
            Look = ButtonLook.SmallRoundNeutral, Children = [nextMark],
        };
        next = Add(new Column { Width = 38, Spacing = 2, Active = false, Children = [nextButton, nextName] });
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

    /// <summary>The values before and after the next step. After the last step, only the first is shown.</summary>
    public (Phrase Before, Phrase After) Change
    {
        get => (before.Text, after.Text);
        set
        {
            (before.Text, after.Text) = value;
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

    /// <summary>Called by the button left of the picture. Shows another upgrade in this row. Null hides the button.</summary>
    public Action? Next
    {
        get;
        set
        {
            field = value;
            next.Active = value != null;
        }
    }

    /// <summary>The text below the <see cref="Next"/> button: what the other upgrade is about.</summary>
    public Phrase NextName
    {
        get => nextName.Text;
        set => nextName.Text = value;
    }

    /// <summary>Puts a green mark on the <see cref="Next"/> button, as the other upgrade is affordable.</summary>
    public bool IsNextAffordable
    {
        set => nextMark.Active = value;
    }

    /// <summary>Whether the upgrade has no further step.</summary>
    public bool IsDone
    {
        get;
        set
        {
            field = value;
            Dress();
        }
    }

    /// <summary>The condition that unlocks the row; empty once it's unlocked. A locked row hides its prices and values.</summary>
    public Phrase LockedUntil
    {
        get => cover.Condition;
        set
        {
            cover.Condition = value;
            Dress();
        }
    }

    private void Dress()
    {
        var isOpen = LockedUntil.IsEmpty;
        cover.Active = !isOpen;
        done.Active = isOpen && IsDone;
        prices.Active = isOpen && !IsDone;
        change.Active = isOpen && !before.Text.IsEmpty;
        arrow.Active = after.Active = !IsDone;
    }
}
