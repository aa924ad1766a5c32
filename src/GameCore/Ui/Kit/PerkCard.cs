namespace Tarrowind.GameCore.Ui.Kit;

public enum PerkState
{
    /// <summary>It works, and shows what it brings.</summary>
    Learnt,

    /// <summary>The next level can be bought: the button takes the place of the gain.</summary>
    OnOffer,

    /// <summary>It shows what it waits for in place of the gain.</summary>
    Locked,
}

/// <summary>Something that a clan has learnt, could learn now, or will learn one day.</summary>
public sealed class PerkCard : Column
{
    private static readonly Color faded = Color.Hex(0x7B7166);

    private readonly Picture disc = new(), picture, padlock;
    private readonly TextLine level = new(new TextStyle(10.5f, Weight.Black));
    private readonly TextLine gain = new(new TextStyle(11, Weight.Black));
    private readonly PriceButton upgrade;

    /// <param name="picture">What it is about.</param>
    /// <param name="upgrade">Buys the next level.</param>
    public PerkCard(SpriteId picture, PriceButton upgrade)
    {
        this.upgrade = upgrade;
        upgrade.Size = new Vector2(58, 30);
        Padding = new Borders(6, 10, 6, 8);
        Spacing = 5;
        Align = Align.Top;
        Size = new Vector2(74, 118);
        this.picture = disc.Add(new Picture(picture) { Width = 35 });
        padlock = disc.Add(new Picture(Sprites.Icons.Lock) { Width = 22, Position = new Vector2(19, -16) });
        Add(disc);
        Add(level);
        Add(gain);
        Add(upgrade);
        State = PerkState.Learnt;
    }

    public SpriteId Picture
    {
        get => picture.Sprite;
        set => picture.Sprite = value;
    }

    public Phrase Level
    {
        get => level.Text;
        set => level.Text = value;
    }

    public Phrase Gain
    {
        get => gain.Text;
        set => gain.Text = value;
    }

    public PerkState State
    {
        get;
        set
        {
            field = value;
            var isLocked = value == PerkState.Locked;
            Background = value switch
            {
                PerkState.Learnt => Sprites.Kit.Card,
                PerkState.OnOffer => Sprites.Kit.CardSelected,
                _ => Sprites.Kit.CardDisabled,
            };
            disc.Sprite = isLocked ? Sprites.Kit.PerkLocked : Sprites.Kit.Perk;
            picture.Alpha = isLocked ? 0.5f : 1;
            level.Color = isLocked ? faded : Theme.Ink;
            gain.Color = isLocked ? faded : Theme.Gain;
            padlock.Active = isLocked;
            upgrade.Active = value == PerkState.OnOffer;
            gain.Active = !upgrade.Active;
        }
    }
}
