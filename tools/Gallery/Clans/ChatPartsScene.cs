/*
 * Shows chat parts inside a clan window, on a page made for them. A clan is founded first and an
 * applicant asks to join, since the page's request message needs that player's id. Toys supplies
 * the custom buttons of the real chat, while PartsPage lays out the tab bar, the three messages
 * and some small widgets. The steps then work through the request, the disabled button and the
 * photo, in that order.
 */
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Frame.Json;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>Parts of the chat that only other games use: the tab bar, custom buttons, and three kinds of message.</summary>
public sealed class ChatPartsScene : ClanWindowScene
{
    /// <summary>
    /// Set by the first awaited step. The later steps read it only when they run, so none of them
    /// may come before that one.
    /// </summary>
    private SamplePlayer applicant = null!;

    public ChatPartsScene()
        : base(new ClansPlayground { FeedCustomActionController = static context => new Toys(context) })
    {
        HoldBackBadges();
        Await("found a clan, and get a request", async () =>
        {
            applicant = await Playground.AddPlayer("Jingles", icon: 4);
            // The clan is not public, so joining leaves a request for the player to answer instead
            // of making a member at once.
            await applicant.Join(await Player.Found("Stone Owls", isPublic: false));
        });
        OpenWindow();
        // The last button has to be the dice, as the check expects the bell to be the one that
        // remains.
        Step("throw the dice", () => Click(All<FeedCustomActionButton>().Last()));
        Check("there is only the bell now", () => All<FeedCustomActionButton>().Single().Id == "bell");
        Step("show the parts", () => Context.ShowPage(new PartsPage(Context, applicant.Id)));
        Step("decline the request", () => ClickFront(Texts.ClansReqDecline));
        Step("rather not", () => ClickFront(Texts.Cancel));
        Step("decline it while the server is down", () =>
        {
            // Declining a request goes through the same call as kicking a member. As that call
            // fails, the request survives and can still be accepted afterwards.
            FailOnce("/clans/clan-user/kick-user");
            ClickFront(Texts.ClansReqDecline);
        });
        Step("yes", () => ClickFront(Texts.ClansAlertKickUserAct));
        Step("accept the request", () => ClickFront(Texts.ClansReqAccept));
        // The two are the founder and the applicant just accepted.
        Check("they are a member", () => Core.State.Clan!.Users.Count(user => user.Role > 0) == 2);
        Step("tap through the disabled button", () => Click("Tap through me"));
        Check("the star is gone", () => !Shows<KRClansRotator>());
        Step("look at the photo", () => Click(Shown<PhotoMessage>().All<Picture>().Last()));
        // The first Escape closes the photo, and the second leaves the page beneath it.
        Step("put it away", Escape);
        Step("leave the page", Escape);
    }

    /// <summary>Adds custom buttons to the chat: a bell, and a die that can be thrown once.</summary>
    private sealed class Toys : IFeedCustomActionProvider
    {
        private readonly List<FeedCustomActionButton> buttons = [];

        public Toys(ClansContext context) => buttons.AddRange(
        [
            new FeedCustomActionButton("dice", 1, Sprites.Icons.Dice, () =>
            {
                context.Inform("Six!");
                // The list is shortened before the event is raised, so a listener that reads
                // Buttons in its handler finds the dice gone. Buttons exposes this same list, so a
                // change to it without the event would go unannounced.
                buttons.RemoveAll(static button => button.Id == "dice");
                ButtonsUpdated?.Invoke();
            }),
            new FeedCustomActionButton("bell", 0, Sprites.Icons.Bell, () => context.Inform("Ding!")),
        ]);

        public event Action? ButtonsUpdated;

        public IReadOnlyList<FeedCustomActionButton> Buttons => buttons;
    }

    private sealed class PartsPage : ClanFragment
    {
        private readonly LandingFeedController feed;
        private readonly Column messages = new() { Spacing = 5, ExpandWidth = true, Align = Align.Top };
        private readonly PhotoController viewer = new();
        private readonly string playerId;

        public PartsPage(ClansContext context, string playerId) : base(context, Texts.ClansGchatTitle)
        {
            this.playerId = playerId;
            // The feed is here for its Commands, which the three messages need to act on a tap. It
            // lies under the column that holds them.
            feed = Body.Add(new LandingFeedController(context, Frame.Add(new LoaderController()), () => { })
                .FromTop(230, 48, 403, 301));
            Body.Add(messages.FromTop(236, 54, 370, 254));
            var tabs = new TabBarController(State,
                new ClanTabButton(Core, () => context.Open.ShowClanInfo(State.Clan!)),
                new ClanTopTabButton(() => context.Open.ShowClanTop(TopType.Local)),
                new GlobalChatTabButton(Core.ShowGlobalChat),
                new GamesTabButton(() => context.Inform("More games")),
                new LeaguesTabButton());
            tabs.Scale = new Vector2(0.85f);
            Body.Add(tabs.FromTop(22, 305, 212, 44));
            Body.Add(new Column { Spacing = Theme.WideGap, Children = [.. Companions()] }.FromTop(34, 56, 188, 230));
            Add(viewer);
        }

        public override ClanFragmentKind Kind => ClanFragmentKind.Games;

        protected override void OnFirstFrame()
        {
            base.OnFirstFrame();
            feed.Show();
            // Makes the feed's own list invisible, so that only the messages added below are seen
            // in its place.
            feed.List.Alpha = 0;
            // One item serves all three views. It names no type, because the views are created
            // directly here and not chosen by the kind of the item.
            var item = new ClanChatFeedItem(JSONNode.Of(("player_id", playerId), ("date", Core.Now)));
            ClanChatMessage[] views =
            [
                new JoinRequestMessage(feed.Commands),
                new PhotoMessage(feed.Commands, Stage.Library.Art.Find(Sprites.Clans.Chat.Meadow)!, viewer),
                new RatingRiseMessage(feed.Commands),
            ];
            foreach (var view in views)
                messages.Add(view).SetData(item, isPlayerMessage: false);
        }

        /// <summary>
        /// A turning star, a line with padding, and a disabled button. Taps go through the button, and hide or show the star.
        /// </summary>
        private static IEnumerable<Widget> Companions()
        {
            // The body of an iterator runs anew for each enumeration. The page spreads it once, so
            // the button made below toggles the very star that is on screen.
            var shadow = new Pill(Theme.Line) { Size = new Vector2(160, 6), Active = false };
            var bar = new Picture(Sprites.Icons.Star)
            {
                Width = 48, Components = [new KRClansRotator(), new TabBarShadowController(shadow)],
            };
            yield return new Widget { Size = new Vector2(60), Children = [bar, shadow] };
            yield return new Widget
            {
                Size = new Vector2(188, 13),
                Children = [new NewMessagesLineAnimator { Components = [new FeedSizeFitter(new Vector2(4, 3), 0.1f)] }],
            };
            // The tap is handled here, around the disabled button: the first one hides the star
            // and the next would show it again.
            yield return new Clickable(() => bar.Active = !bar.Active)
            {
                Children =
                [
                    new Button("Tap through me") { Interactable = false, Components = [new ButtonRaycastTargetSwitcher()] },
                ],
            };
        }
    }
}
