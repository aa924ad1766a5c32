/*
 * Leads one conversation from its first messages to an emptied chat. Gather founds the clan and
 * lets three members talk; the steps then answer, pin, send stickers and give resources through
 * the window, as a player would. Rarer messages are put into the chat by the playground, and
 * Reload makes the feed fetch them. Near the end the server is made to fail and its items are
 * deleted, so steps that need earlier messages have to come before that.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Chat.Input;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.Clans.Screens.Perks;
using Tarrowind.GameCore.Frame.Json;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;
using Kind = Tarrowind.Clans.Model.Chat.ClanChatFeedItemType;

namespace Tarrowind.Gallery.Clans;

/// <summary>The clan's chat: messages of many kinds, the menus, stickers, gifts, and what goes wrong.</summary>
public sealed class ClanChatScene : ClanWindowScene
{
    /// <summary>
    /// Filled by Gather, the first step to run. The later steps read them only when their turn
    /// comes.
    /// </summary>
    private SamplePlayer marigold = null!, pudding = null!;

    public ClanChatScene()
    {
        HoldBackBadges();
        Await("found a clan and talk", Gather);
        OpenWindow();
        Check("the new messages are marked", Shows<NewMessagesLineAnimator>);
        Step("tap a message", () => Click(Bubble("Who is ready")));
        Step("answer it", () => Click(Texts.ClansCmAnswer));
        Step("write", () => Stage.Input.Type("my archers are! \U0001F44D"));
        Step("send", () => Stage.Input.PressKey(new KeyPress(Key.Enter)));
        // The answer is sent with the name of the one it is meant for in front, which is why the
        // text begins with "Marigold, ".
        Check("it has arrived", () => Feed.Chating.Field.Text == "" && Said("Marigold, my archers").Any());
        Step("send more over a slow line", () =>
        {
            // Holds back the server's reply to this one message, so that the next step types while
            // it is still on its way. When the reply comes, it must not empty the field.
            Playground.Server.Faults.Set("/clans/clan-user/send-message", Fault.Hold(Stage.DelayReal(0.8f)), times: 1);
            Stage.Input.Type("And my wall is higher than ever before.");
            Stage.Input.PressKey(new KeyPress(Key.Enter));
        });
        Step("write on meanwhile", () => Stage.Input.Type("What about yours?"));
        Check("no letter is lost", () => Feed.Chating.Field.Text == "What about yours?");
        Step("send that too", () => Stage.Input.PressKey(new KeyPress(Key.Enter)));
        Check("both have arrived", () => Said("And my wall").Any() && Said("What about yours").Any());
        Step("tap the long message", () => Click(Bubble("Clan battle")));
        Step("pin it", () => Click(Texts.ClansCmPin));
        Step("tap the pinned bar", () => Click(Shown<PinnedMessageBarController>().Children[0]));
        Step("show all", () => Click(Texts.ClansCmExpand));
        Check("it is rolled down", () => Shown<PinnedMessageBarController>().IsRolledDown);
        Step("go back", Escape);

        // 300 - 10 = 290 letters, which the counter shows as "290/300".
        Step("write a long one", () => Feed.Chating.Field.Text = new string('m', ChatingControl.MaxMessageLength - 10));
        Check("it says how long", () => Shows("290/300"));
        Step("think better of it", () => Feed.Chating.Field.Text = "");

        Step("open the stickers", () => Click(Feed.All<RoundButton>().First(button => button.Icon == Sprites.Clans.Icons.Smile)));
        Step("choose a locked one", () => Click(All<StickerButton>().First(sticker => !sticker.StickerIsOwned)));
        Step("buy it", () => Click(Shown<PriceButton>()));
        Step("send one", () => Click(All<StickerButton>().First()));
        Check("the stickers have closed", () => !Shows<StickerButton>());
        Step("open the filters", () => Click(Shown<FeedFilterController>()));
        Step("hide stickers", () => Click(All<CheckBox>().First()));
        // Covers the sticker sent by Sir Pudding at the start as well as the one just sent by the
        // player.
        Check("no sticker is shown", () => !Shows<StickerMessage>());
        Step("close the filters", Escape);

        Await("members ask for resources", async () =>
        {
            // Index pairs the members with resources 0, 1 and 2, so Sir Pudding asks for number 2.
            // His request is the first one found in the next step, and so it is Stock[2] that must
            // shrink.
            foreach (var (i, player) in new[] { marigold, Player, pudding }.Index())
                await player.State.Warehouse!.RequestResource(SampleGame.Resources[i], SampleGame.RequestAmount);
            Reload();
        });
        Step("give", () => Click(All<ResourceRequestMessage>().First().All<Button>().Single()));
        Await("wait for the thanks", () => Stage.DelayReal(1));
        Check("the stock is smaller", () => Player.Game.Stock[2] < 20);

        StepAndWait("give more than there is", () =>
        {
            // Empties the stock of the same resource, so that the gift is refused and the reason
            // shown.
            Player.Game.Stock[2] = 0;
            Click(All<ResourceRequestMessage>().First().All<Button>().Single());
        });
        Check("it says why not", () => Shows(Texts.ClansNotifErrorResNotEnough));
        Step("members come and go", () =>
        {
            // Adds the messages alone, with Sir Pudding as their subject. He goes on writing in
            // later steps.
            foreach (var kind in (Kind[])[Kind.UserLeft, Kind.UserAccepted, Kind.UserPromoted, Kind.UserDemoted, Kind.UserKicked])
                Playground.AddChatItem(pudding, kind, ("admin_id", marigold.Id));
            Playground.AddChatItem(pudding, Kind.PlayerBadge, ("badge_id", CoreBadges.TotalMessagesKey), ("level", 2));
            Playground.AddChatItem(marigold, Kind.SpentPerk, ("perk_id", 0), ("level", 3));
            Reload();
        });
        Step("news of the clan", () =>
        {
            // The scores fall by 97 a place: 912, 815 and 718.
            Playground.AddChatItem(marigold, Kind.NewLeader, ("player_top", JSONNode.Array(new[] { marigold, pudding, Player }
                .Select((player, place) => JSONNode.Of(("player_id", player.Id), ("score", 912 - place * 97))))));
            Playground.AddChatItem(marigold, Kind.SpendPerk, ("points", 4));
            Playground.AddChatItem(marigold, Kind.ClanBadge, ("badge_id", "clan_battles"), ("level", 3));
            Playground.AddChatItem(marigold, Kind.AdministrationMessage, ("message", "The servers rest tonight at three."));
            Reload();
        });
        // The button belongs to the message about unspent points added in the step before.
        StepAndWait("spend the points", () => Click(Texts.ClansPerksUpgrade));
        Check("the upgrades are open", Shows<PerksController>);
        Step("back to the chat", Escape);
        // The two ranges split the texts after the second one, so none is left out or said twice.
        Step("hostile texts", () => Say(SampleChats.HostileTexts[..2]));
        Step("more of them", () => Say(SampleChats.HostileTexts[2..]));
        Step("scroll far back", () => Feed.List.Scrolled = 900);

        Step("the server dies", () =>
        {
            // No number of times is given, so the fault stays until it is cleared. The feed is
            // emptied and shown again to make it load, and fail.
            Playground.Server.Faults.Set("/clans/clan/get-timeline", Fault.Status500);
            Feed.Clear();
            Feed.Show();
        });
        Step("it is back, and has lost the chat", () =>
        {
            // The fault has to be cleared and the items deleted before the click: the retry must
            // succeed, and must find nothing.
            Playground.Server.Faults.Clear();
            Playground.Server.Execute("DELETE FROM items");
            Click(Feed.All<Label>().First(label => label.Text == Texts.ClansUiRetry));
        });
        Check("the clan is quiet", () => Shows(Texts.ClansChatEmpty));
    }

    private LandingFeedController Feed => Shown<LandingFeedController>();

    private async Task Gather()
    {
        var clan = await Player.Found("Stone Owls", emblem: 1);
        marigold = await Playground.AddPlayer("Marigold", icon: 3);
        pudding = await Playground.AddPlayer("Sir Pudding", icon: 5);
        await marigold.Join(clan);
        await pudding.Join(clan);
        // The others have joined since the player founded the clan, so the state is refreshed
        // before one of them is promoted.
        await Player.Refresh();
        await Core.PromotePlayer(marigold.Id);
        await pudding.Say("Clan battle on Saturday! Mend your walls and bring every archer you have, we start at noon.");
        await marigold.Say("Who is ready for Saturday? \U0001F609");
        // The timeline is read before the sticker is sent. That leaves one message the player
        // hasn't seen, for the mark that is checked once the window opens.
        await Core.GetTimeline(1);
        await pudding.Core.SendSticker("well-done");
    }

    private void Say(string[] texts)
    {
        // The length picks the speaker, so that both sides of the chat get some of the texts: one
        // of 40 characters is Sir Pudding's, one of 41 the player's.
        foreach (var text in texts)
            Playground.AddChatItem(text.Length % 2 == 0 ? pudding : Player, Kind.Message, ("message", text));
        Reload();
    }

    /// <summary>
    /// Needed after messages are added behind the feed's back. The last feed id is left as it was.
    /// </summary>
    private void Reload() => Feed.ReloadFeed(updateLastFeedId: false, showLoader: true);

    private IEnumerable<TextMessage> Said(string start) =>
        All<TextMessage>()
            .Where(view => ((ClanChatFeedItem)view.FeedItem).info.message.StartsWith(start, StringComparison.Ordinal));

    /// <summary>
    /// Single throws unless exactly one message begins this way, so the start given must be unique
    /// among those on screen.
    /// </summary>
    private EmojiText Bubble(string start) => Said(start).Single().All<EmojiText>().Single();
}
