using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Something that a clan has learnt, could learn now, or will learn one day.</summary>
public sealed class PerkCard : Column
{
    private static readonly Color faded = Color.Hex(0x7B7166);

    private readonly Picture disc = new(Sprites.Kit.Perk), picture, padlock;
    private readonly TextLine level = new(new TextStyle(10.5f, Weight.Black) { Color = Theme.Ink });
    private readonly TextLine gain = new(new TextStyle(11, Weight.Black) { Color = Theme.Gain });

    public PerkCard(SpriteId picture)
    {
        Background = Sprites.Kit.Card;
        Padding = new Borders(6, 10, 6, 8);
        Spacing = 5;
        Align = Align.Top;
        Size = new Vector2(74, 118);
        this.picture = disc.Add(new Picture(picture) { Width = 35 });
        padlock = disc.Add(new Picture(Sprites.Icons.Lock) { Width = 22, Position = new Vector2(19, -16), Active = false });
        Add(disc);
        Add(level);
        Add(gain);
    }

    public Phrase Level
    {
        get => level.Text;
        set => level.Text = value;
    }

    /// <summary>What it brings or, while it is locked, what it waits for.</summary>
    public Phrase Gain
    {
        get => gain.Text;
        set => gain.Text = value;
    }

    /// <summary>The next level can be bought: the button takes the place of the gain.</summary>
    public PriceButton Upgrade
    {
        init
        {
            Background = Sprites.Kit.CardSelected;
            gain.Active = false;
            Add(value);
        }
    }

    public bool IsLocked
    {
        get => padlock.Active;
        set
        {
            padlock.Active = value;
            Background = value ? Sprites.Kit.CardDisabled : Sprites.Kit.Card;
            disc.Sprite = value ? Sprites.Kit.PerkLocked : Sprites.Kit.Perk;
            picture.Alpha = value ? 0.5f : 1;
            level.Color = value ? faded : Theme.Ink;
            gain.Color = value ? faded : Theme.Gain;
        }
    }
}
