/*
 * Switches a card between two overlapping layouts, a clan summary and a notice that there is no
 * clan, according to the Clan property. Its setter is the only place that changes the layout and
 * whether the card reacts to taps. The summary is a WideBlock, which arranges the parts of
 * ClanBlockView in one row.
 */
namespace Tarrowind.Clans.Screens.Profile;

/// <summary>A player's clan in one line, or a text that they have none. A tap opens the clan's page.</summary>
public sealed class ClanInfo : CardButton
{
    private readonly ClanBlockView inClan;
    private readonly Row notInClan;

    public ClanInfo(ClansContext context) : base(height: 64)
    {
        Children =
        [
            inClan = new WideBlock(context) { Anchor = Anchor.Fill },
            notInClan = new Row
            {
                Anchor = Anchor.Fill, Background = Sprites.Kit.CardDisabled, Spacing = 8,
                Children =
                [
                    new Picture(Sprites.Icons.ShieldPeople) { Width = 34, IsGrey = true },
                    new TextLine(Theme.Name with { Color = Theme.FaintInk }, Texts.ClansProfileNoClan),
                ],
            },
        ];
        // The clan is read at the tap. It isn't null then, because the setter makes the card
        // interactable only while there is a clan.
        Clicked += () => context.Open.ShowClanInfo(Clan!);
        // The value is null already; the assignment runs the setter, which shows the notice and
        // turns taps off.
        Clan = null;
    }

    public Clan? Clan
    {
        get;
        set
        {
            field = value;
            inClan.Active = value != null;
            IsHitTarget = value != null;
            Interactable = value != null;
            notInClan.Active = value == null;
            // Without a clan the block keeps its old data, which is not seen as the block is
            // inactive.
            if (value != null)
                inClan.SetData(value, value.WorldPlace, value.Score);
        }
    }

    private sealed class WideBlock : ClanBlockView
    {
        private readonly Label placeText = new() { Style = Theme.Name with { Size = 11, Color = Theme.FaintInk } };

        public WideBlock(ClansContext context) : base(context, emblemSize: 52)
        {
            Background = Sprites.Kit.Card;
            Padding = new Insets(8, 0, 12, 2);
            Spacing = 10;
            var place = new Row { Spacing = 3, Children = [new Picture(Sprites.Clans.Icons.Globe) { Width = 15 }, placeText] };
            Children =
            [
                Emblem,
                new Column { Width = 0, FlexibleWidth = 1, Align = Align.Left, Spacing = 3, Children = [TitleLine, place] },
                MembersLine,
                ScoreLine,
            ];
        }

        /// <summary>
        /// Puts the place into this block's own label beside the globe.
        /// </summary>
        protected override void ShowPlace(long place) => placeText.Text = ValidateHelper.PlaceToString(place);
    }
}
