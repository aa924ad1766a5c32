/*
 * Walks through the global chat as a founder of a clan: the unread rules, an author's profile and
 * clan, an advert, and running out of messages twice, answered first by a purchase and then by a
 * subscription. It ends with a server failure and a retry. The steps share one window and one
 * player, so message counts, crystals and reported events carry over from step to step. Small
 * helpers below the constructor find the controls anew at each use.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Chat.World;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The global chat: its rules, clan adverts, the country's chat, and buying more messages.</summary>
public sealed class WorldChatScene : ClanWindowScene
{
    /// <summary>
    /// Holds the player's crystals while they are set to zero, so that the later purchase can be
    /// paid from the same amount.
    /// </summary>
    private double crystals;

    public WorldChatScene() : base(new ClansPlayground { HasSampleWorld = true })
    {
        HoldBackBadges();
        Await("found a clan", () => Player.Found("Wall Watchers", emblem: 1));
        OpenWindow();
        Step("open the world chat", () => Core.ShowGlobalChat());
        Step("leave its rules unread", Escape);
        Step("want to write all the same", Send);
        // The rules were closed without consent, so trying to send must bring them up again
        // instead of the offer to buy messages.
        Check("nothing is sold before they are read", () => Shows(Texts.ClansGchatIntroT) && !Shows(Texts.ClansGchatBuyT));
        Step("agree", () => Click(Texts.ClansGchatIntroOk));
        Check("there are free messages", () => Core.State.GlobalChat!.HasMessages);
        Step("tap a member of a clan", TapAuthor);
        StepAndWait("their profile", () => ClickFront(Texts.ClansCmProfile));
        Check("it is open", Shows<ProfileFragment>);
        Step("go back", Escape);
        Step("tap them again", TapAuthor);
        StepAndWait("their clan", () => ClickFront(Texts.ClansCmClan));
        Check("its page is open", Shows<ClanInfoFragment>);
        Step("back to the chat", Escape);
        Step("write an advert", () =>
        {
            Click(Input.Field);
            Stage.Input.Type("Two places free! We fight every clan battle \u2694");
            Click(Input.All<RoundButton>().First());
        });
        Step("send it", Send);
        // An empty field shows that the text was taken over by the sent message, and wasn't just
        // copied.
        Check("the advert is there", () => Shows<GlobalClanMessage>() && Input.Field.Text == "");
        Step("only my country", () => Click(Shown<CountryButtonController>()));
        Step("use up all messages", UseUpMessages);
        Step("want to send one more", Send);
        Step("buy some without crystals", () =>
        {
            crystals = Player.Game.Crystals;
            Player.Game.Crystals = 0;
            Click(Shown<PriceButton>());
        });
        // A purchase without crystals must change nothing: the offer stays open for the next step
        // to click, and there are still no messages.
        Check("a banner says so, and the offer stays", () =>
            Shows(Texts.ClansFormNoCrystals) && Shows(Texts.ClansGchatBuyT) && !Core.State.GlobalChat!.HasMessages);
        Step("buy some", () =>
        {
            Player.Game.Crystals = crystals;
            Click(Shown<PriceButton>());
        });
        Check("there are messages again", () => Core.State.GlobalChat!.HasMessages);
        Step("use those up too", UseUpMessages);
        Step("send once more", Send);
        Step("subscribe", () => Click(Texts.ClansGchatBuySubscribe));
        Check("a subscriber needs none", () => Core.State.GlobalChat!.HasMessages && !Shows(Texts.ClansGchatBuyT));
        // The leading slice skips whatever was reported earlier; the last four events must match
        // in order. The offer that was refused for lack of crystals must therefore add no purchase
        // event between the first pair.
        Check("the offers and purchases are reported", () => Player.Game.Reported is
        [
            .., "open_alert_with_sub_about_new_messages", "buy_messages_for_chat",
            "open_alert_with_sub_about_new_messages", "subscribe_from_alert_about_new_messages",
        ]);
        Step("the server dies", () =>
        {
            // Set before the country button is clicked, so that the reload it causes meets the
            // error. The fault lasts until the next step clears it.
            Playground.Server.Faults.Set("/clans", Fault.Status500);
            Click(Shown<CountryButtonController>());
        });
        Step("try again", () =>
        {
            Playground.Server.Faults.Clear();
            ClickFront(Texts.ClansUiRetry);
        });
        Check("the chat is back", () => !Shows(Texts.ClansUiRetry) && Shows<GlobalMessage>());
    }

    private GlobalChatChatingControl Input => Shown<GlobalChatChatingControl>();

    private void Send() => Click(Input.All<Button>().First());

    /// <summary>
    /// Looks for the first message whose author is in a clan, because the steps after it need the
    /// menu entry for the clan as well as the one for the profile. The last label in that message
    /// is what gets clicked.
    /// </summary>
    private void TapAuthor() => Click(All<GlobalMessage>()
        .First(static view => view.FeedItem is GlobalChatFeedItem { UserInClan: true }).All<Label>().Last());

    private void UseUpMessages()
    {
        // Ends only when HasMessages turns false, so it belongs before the subscribe step, after
        // which HasMessages is expected to be true with the bought messages used up.
        while (Core.State.GlobalChat!.HasMessages)
            Core.State.GlobalChat!.DecreaseMessagesCount();
        Playground.Skip(TimeSpan.FromHours(1));
    }
}
