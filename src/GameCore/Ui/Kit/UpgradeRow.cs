using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Something that can be made better: what it is, what the next step changes, and the buttons that buy it.</summary>
public sealed class UpgradeRow : Row
{
    private readonly Label before = new() { Style = new TextStyle(15, Weight.Black) { Color = Theme.FaintInk } };
    private readonly Label after = new() { Style = new TextStyle(17, Weight.Black) { Color = Theme.Gain } };
    private readonly Widget change;
    private readonly Row end = new() { Spacing = 5 };
    private LockedCover? cover;

    public UpgradeRow(Tile picture, Phrase title)
    {
        Background = Sprites.Kit.Card;
        Padding = new Borders(8, 4, 8, 6);
        Spacing = 10;
        Height = 72;
        change = new Pill(Color.Hex(0xEED7A6), radius: 7)
        {
            Height = 24, Spacing = 5, Padding = new Borders(9, 0, 9, 0), Active = false,
            Children = [before, new Picture(Sprites.Icons.ArrowRight) { Width = 15 }, after],
        };
        Add(picture);
        Add(new Column
        {
            FlexibleWidth = 1, Align = Align.Left, Spacing = 3, Children = [new TextLine(Theme.Heading, title), change],
        });
        Add(end);
    }

    /// <summary>What the next step turns into what.</summary>
    public (Phrase Before, Phrase After) Change
    {
        get => (before.Text, after.Text);
        set
        {
            (before.Text, after.Text) = value;
            change.Active = cover is not { Active: true };
        }
    }

    /// <summary>Before the picture: shows the next thing of this kind.</summary>
    public Action? Next
    {
        init => Add(new RoundButton(Sprites.Icons.Refresh, value) { Look = ButtonLook.SmallRoundNeutral }).SiblingIndex = 0;
    }

    public IReadOnlyList<PriceButton> Prices
    {
        init
        {
            foreach (var price in value)
                end.Add(price);
        }
    }

    /// <summary>Nothing is left to buy: this takes the place of the prices.</summary>
    public Phrase Done
    {
        init => end.Add(new Pill(Color.Hex(0xE6CB95), radius: 8)
        {
            Size = new Vector2(197, 46), Spacing = 4,
            Children =
            [
                new Picture(Sprites.Icons.Star) { Width = 29 },
                new TextLine(new TextStyle(14, Weight.Black) { Color = Theme.FaintInk }, value),
            ],
        });
    }

    /// <summary>What opens the row. While it is closed, prices and values are nobody's business.</summary>
    public Phrase LockedUntil
    {
        get => cover is { Active: true } ? cover.Condition : default;
        set
        {
            var isLocked = value.Text.Length > 0;
            (end.Active, change.Active) = (!isLocked, !isLocked && after.Text.Text.Length > 0);
            if (!isLocked && cover == null)
                return;
            cover ??= Add(new LockedCover());
            (cover.Active, cover.Condition) = (isLocked, value);
        }
    }
}
