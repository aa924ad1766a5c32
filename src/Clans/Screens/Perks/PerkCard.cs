namespace Tarrowind.Clans.Screens.Perks;

public enum PerkState
{
    /// <summary>The perk is available: the card shows its current bonus.</summary>
    Learnt,

    /// <summary>The next level can be bought: the card shows the button and the next bonus.</summary>
    OnOffer,

    Locked,
}

/// <summary>A card for a perk that a clan has, can upgrade now, or can't use yet.</summary>
public sealed class PerkCard : Column
{
    private static readonly Color faded = Color.Hex(0x7B7166);
    private static readonly TextStyle small = new(10.5f, Weight.Black) { Color = Theme.Gain }, large = small with { Size = 15 };

    private readonly Label description = new()
    {
        Style = new TextStyle(10), Align = Align.Center, MaxLines = 2, Shrinks = true, FlexibleWidth = 1, FlexibleHeight = 1,
    };

    private readonly TextLine gain = new(), nextGain = new(small);
    private readonly Picture arrow = new(Sprites.Icons.ArrowRight) { Width = 10 };
    private readonly PriceButton? upgrade;

    /// <param name="upgrade">Buys the next level; null if the card is only for information.</param>
    public PerkCard(Widget picture, PriceButton? upgrade)
    {
        Padding = new Insets(6, 8, 6, 8);
        Spacing = 2;
        Size = new Vector2(74, 118);
        Children = [picture, description, new Row { Spacing = 3, Children = [gain, arrow, nextGain] }];
        if (upgrade != null)
        {
            this.upgrade = Add(upgrade);
            upgrade.Size = new Vector2(62, 30);
        }

        State = PerkState.Learnt;
    }

    public Phrase Description
    {
        get => description.Text;
        set => description.Text = value;
    }

    public Phrase Gain
    {
        get => gain.Text;
        set => gain.Text = value;
    }

    /// <summary>The next level's bonus, shown only while that level is on offer.</summary>
    public Phrase NextGain
    {
        get => nextGain.Text;
        set
        {
            nextGain.Text = value;
            arrow.Active = nextGain.Active && !value.IsEmpty;
        }
    }

    public PerkState State
    {
        get;
        set
        {
            field = value;
            var isOnOffer = value == PerkState.OnOffer;
            Background =
                isOnOffer ? Sprites.Kit.CardSelected : value == PerkState.Learnt ? Sprites.Kit.Card : Sprites.Kit.CardDisabled;
            description.Color = value == PerkState.Locked ? faded : Theme.Ink;
            (gain.Style, gain.Color) = value switch
            {
                PerkState.Learnt => (large, Theme.Gain),
                PerkState.OnOffer => (small, Theme.FaintInk),
                _ => (small, faded),
            };
            nextGain.Active = isOnOffer;
            arrow.Active = isOnOffer && !NextGain.IsEmpty;
            upgrade?.Active = isOnOffer;
        }
    }
}
