/*
 * Fills a scrolling row with the fixed cards and, once they are loaded, with those of other games.
 * Each scroll and each change of a mark runs CheckMoveButtons, which stores the nearest marked
 * card out of sight on either side and shows or hides the arrows. Pressing an arrow glides to the
 * stored card. The landing page calls UpdateCards to have the marks recounted.
 */
namespace Tarrowind.Clans.Screens.Landing;

/// <summary>The strip of cards. If a marked card is out of sight, an arrow on that side scrolls to it.</summary>
public sealed class CardsListController : Widget
{
    private const float Spacing = 4;

    private readonly ClansContext context;
    private readonly Row cards;
    private readonly ScrollView scroll;
    /// <summary>
    /// Null when there is nothing to scroll to on that side. The arrows read these when pressed, so
    /// they use the result of the latest check.
    /// </summary>
    private BaseCard? previous, next;

    public CardsListController(ClansContext context)
    {
        this.context = context;
        // Leaves room for the marks, which stick out at the cards' upper right corners.
        cards = new Row { Spacing = Spacing, Padding = new Insets(0, 7, 4, 1) };
        Children =
        [
            scroll = new ScrollView { Anchor = Anchor.Fill, Horizontal = true, Vertical = false, Content = cards },
            MovePrevButton = Arrow(Anchor.Left, () => MoveTo(previous)),
            MoveNextButton = Arrow(Anchor.Right, () => MoveTo(next)),
        ];
        scroll.Changed += CheckMoveButtons;
        OnCardAdded(
        [
            new FriendsCard(context), new ClansCard(context), new SupportCard(context), new AppStoreCard(context),
            new GPlayAchievementsCard(context), new GPlayLeaderboardCard(context),
            new GameCenterCard(), new GlobalChatCard(), new SocialFriendsCard(), new DriftlogCard(),
        ]);
    }

    public RoundButton MovePrevButton { get; }

    public RoundButton MoveNextButton { get; }

    /// <summary>Adds cards at the end of the strip.</summary>
    public void OnCardAdded(IEnumerable<BaseCard> added)
    {
        // Cards must be added through here: one put straight into the row would change its mark
        // without updating the arrows.
        foreach (var card in added)
            cards.Add(card).Mark.OnActivityChange += CheckMoveButtons;
    }

    /// <summary>
    /// Some cards count asynchronously, so their marks may change after this returns. The arrows
    /// then follow through OnActivityChange.
    /// </summary>
    public void UpdateCards()
    {
        foreach (var card in cards.All<BaseCard>())
            card.CheckForUpdates();
    }

    protected override void OnCreated() => SetupGameCards().Forget();

    private static RoundButton Arrow(Anchor side, Action move) => new(Sprites.Icons.Back, move)
    {
        Look = ButtonLook.SmallRoundNeutral, IsMirrored = side == Anchor.Right, Floating = true, Anchor = side,
        Position = new Vector2(side == Anchor.Right ? 7 : -7, 8), Active = false,
    };

    /// <summary>Adds the cards of the studio's other games, in reverse order.</summary>
    private async Task SetupGameCards()
    {
        // IsGone is tested last, after the await, because the strip may be destroyed while the
        // games load.
        if (context.OtherGames is { } games && (await games.Load()).Value is { } loaded && !IsGone)
            OnCardAdded(loaded.Reverse().Select(game => new GameCard(game, games)));
    }

    private void CheckMoveButtons()
    {
        previous = null;
        next = null;
        // Goes from left to right. A later match replaces previous, while the first match for next
        // ends the loop, so both end up as the cards nearest to the visible part.
        for (var i = 0; i < cards.Children.Count && next == null; i++)
        {
            if (cards.Children[i] is not BaseCard { Active: true, Mark.MarkActive: true } card)
                continue;
            // The offset is negative when scrolled to the right: a card at 183 with an offset of
            // -100 is 83 from the left edge.
            var left = LeftOf(card) + scroll.Offset.X;
            // Only a card that is entirely out of sight counts. One 57 wide is still in view at
            // -57 and out at -58.
            if (left + card.Width < 0)
                previous = card;
            else if (left > scroll.Width)
                next = card;
        }

        MovePrevButton.Active = previous != null;
        MoveNextButton.Active = next != null;
    }

    private void MoveTo(BaseCard? card)
    {
        scroll.Stop();
        // Leaves half a gap before the card: one at 122 gives a target of 2 - 122 = -120.
        if (card != null)
            scroll.GlideTo(new Vector2(Spacing / 2 - LeftOf(card), 0));
    }

    /// <summary>
    /// Converted through the screen into the row's own coordinates, so the result doesn't change as
    /// the row scrolls.
    /// </summary>
    private float LeftOf(BaseCard card) => cards.FromScreen(card.ToScreen(Vector2.Zero)).X;
}
