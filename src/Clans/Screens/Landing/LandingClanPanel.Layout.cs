/*
 * Builds the landing page's widgets and connects them. The left column holds the player, the clan,
 * the events and the cards, while the chat feed and the ways into a clan share the area on the
 * right. ShowClanActualState, in the other half of this class, decides which of those two is
 * visible. An optional game section can take the place of the cards.
 */
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Screens.Events;

namespace Tarrowind.Clans.Screens.Landing;

public sealed partial class LandingClanPanel
{
    private readonly PlayerInfoController playerInfo;
    private readonly ClanInfoPlate clanPlate;
    private readonly EventCardsContainer eventCards;
    private readonly CardsListController cards;
    private readonly NoClanController noClan;
    private readonly LandingFeedController feed;
    private readonly GameSection? gameSection;
    /// <summary>
    /// Leads to the invitations. ShowPlayerAndClan activates it for clan members only and fills in
    /// the tag.
    /// </summary>
    private readonly Clickable clanTag;
    private readonly Plate tagPlate = new(Sprites.Icons.Share) { Width = 124, Scale = new Vector2(0.78f) };

    public LandingClanPanel(ClansContext context) : base(context, Texts.ClansLandTitle)
    {
        var open = Context.Open;
        Body.AddAll(
        [
            playerInfo = new PlayerInfoController(Context).FromTop(34, 40, 188, 46),
            clanPlate = new ClanInfoPlate(Context),
            eventCards = new EventCardsContainer(Context, Error).FromTop(34, 187, 188, 52),
            new Row
            {
                Spacing = 4,
                Children =
                [
                    Way(Texts.ClansLandTops, Sprites.Icons.ShieldPeople, 76, () => open.ShowClanTop(TopType.Local), true),
                    Way(Texts.ClansLandGlobalChat, Sprites.Clans.Icons.Globe, 108, Core.ShowGlobalChat,
                        State.ClanModules.IsGlobalChatModuleActive),
                ],
            }.FromTop(34, 246, 188, Theme.SmallButton),
            cards = new CardsListController(Context).FromTop(34, 279, 188, 72),
            noClan = new NoClanController(this).FromTop(230, 48, 403, 301),
            feed = new LandingFeedController(Context, Loader, CheckStateForValidity).FromTop(230, 48, 403, 301),
        ]);

        // In front of the loader and the error, so that the player can still reach support.
        Frame.Add(new Row
        {
            Spacing = 4, Align = Align.Right,
            Children =
            [
                clanTag = new Clickable(open.ShowInvites)
                {
                    Sound = Sounds.Tap, Size = new Vector2(102, 26), Children = [tagPlate],
                },
                new RoundButton(Sprites.Icons.Cart, () => Stage.Platform.OpenStore(Context.Defaults.DevStoreId))
                {
                    Look = ButtonLook.SmallRoundWood,
                },
                new RoundButton(Sprites.Icons.Help, open.ShowSupport) { Look = ButtonLook.SmallRoundWood },
            ],
        }.FromTop(424, -8, 180, 28));

        // The tall plate reaches from 92 to 240 and would cover the event card, which starts at
        // 187. The low one ends at 180.
        eventCards.CardChanged += () => clanPlate.IsLow = eventCards.HasCard;

        if (context.GameSection?.Invoke() is not { } section)
            return;
        // Lies within the area of the cards, from 286 to 348 against 279 to 351, which is why they
        // are switched off.
        gameSection = Body.Add(section.FromTop(34, 286, 188, 62));
        cards.Active = false;
        // Subscribed before SetData, so that a section that hides during that call still brings
        // the cards back.
        section.OnHide += () => cards.Active = true;
        // Comes last, because the section receives the whole panel and may use the widgets
        // assigned above.
        section.SetData(this);
    }

    /// <summary>
    /// A way that isn't open is inactive from the start. This is decided once, when the page is
    /// built.
    /// </summary>
    private static Button Way(Phrase text, SpriteId icon, float width, Action go, bool isOpen) => new(text, go)
    {
        Look = ButtonLook.Neutral, Icon = icon, Size = new Vector2(width, 30), FlexibleWidth = 1, Active = isOpen,
    };
}
