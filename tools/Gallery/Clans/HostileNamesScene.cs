/*
 * Fills a clan with members whose names are hard to draw, then shows them in the landing feed, in
 * notices, in a pinned message and in the world chat. Gather does the preparation before the
 * window opens, and leaves the members in a list that later steps read. Names, points and scores
 * are long on purpose, so that layouts meet their widest content.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.GameCore.Frame.Json;
using Tarrowind.SampleClans;
using Kind = Tarrowind.Clans.Model.Chat.ClanChatFeedItemType;

namespace Tarrowind.Gallery.Clans;

/// <summary>The landing and both chats, with the worst names that players and clans can give themselves.</summary>
public sealed class HostileNamesScene : ClanWindowScene
{
    /// <summary>
    /// Each name has at most 15 UTF-16 units, yet they differ widely when drawn. Z with 14
    /// combining accents is one letter with a tall stack, while U+FDFD is a single character as
    /// wide as a phrase. U+202E forces text to run from right to left, and "&lt;b&gt;{0}&lt;/b&gt;"
    /// would show if names were read as markup or as a format.
    /// </summary>
    private static readonly string[] nicknames =
    [
        new('M', 15), "Z" + new string('\u0301', 14), "\u202Eمرحبا بالجميع", "<b>{0}</b>", "城壁の守り手たちと王様の弓兵隊",
        new('\uFDFD', 15),
    ];

    /// <summary>
    /// Filled by Gather in the order of the nicknames, so the last three in the list are the last
    /// three names.
    /// </summary>
    private readonly List<SamplePlayer> members = [];

    public HostileNamesScene() : base(new ClansPlayground { Nickname = new string('W', 15) })
    {
        HoldBackBadges();
        Await("found a clan and talk", Gather);
        OpenWindow();
        Step("tap a message", () => Click(All<TextMessage>().First().All<EmojiText>().Single()));
        Step("go back", () => Stage.Input.PressKey(new KeyPress(Key.Escape)));
        Step("notices and news", () =>
        {
            // Puts three members with scores of 1e15 into one notice, to test both long names and
            // long numbers in it.
            Playground.AddChatItem(Player, Kind.NewLeader, ("player_top", JSONNode.Array(
                members.TakeLast(3).Select(member => JSONNode.Of(("player_id", member.Id), ("score", 1e15))))));
            foreach (var member in members)
                Playground.AddChatItem(member, Kind.UserPromoted, ("admin_id", Player.Id));
            // The items were added through the playground, so the feed is told to load them.
            Shown<LandingFeedController>().ReloadFeed(updateLastFeedId: true, showLoader: true);
        });
        Await("pin an endless word, and roll it down", async () =>
        {
            var feed = Shown<LandingFeedController>();
            await Player.Say(SampleChats.HostileTexts[1]);
            // The newest item comes first in the timeline, so index 0 is the message just said. It
            // has to be fetched after Say has finished, or another message would be pinned.
            feed.Commands.PinMessageFromContextMenu((await Core.GetTimeline(1)).Value!.FeedItems[0].id);
            await Stage.DelayReal(1);
            Click(Shown<PinnedMessageBarController>().Children[0]);
            await Stage.DelayReal(0.5f);
            Click(Texts.ClansCmExpand);
        });
        Step("open the world chat", () =>
        {
            // Marked before the chat opens, so that the chat itself comes up.
            Core.State.GlobalChat!.SetIntroduced();
            Core.ShowGlobalChat();
        });
    }

    private async Task Gather()
    {
        var clan = await Player.Found(new string('W', 25));
        await Player.Earn(123_456_789);
        foreach (var nickname in nicknames)
        {
            // The count is read before the member is added, so the icons run from 0 to 5.
            members.Add(await Playground.AddPlayer(nickname, icon: members.Count));
            // Makes every second player a subscriber, as subscribers' names are coloured.
            members[^1].Game.SubscriptionId = members.Count % 2 == 0 ? "sample" : null;
            await members[^1].Join(clan);
        }

        // Talks only after everyone has joined, in a second loop, so the messages are not mixed
        // with the joining of later members.
        foreach (var member in members)
        {
            await member.Core.SendGlobalChatMessage("de", new ChatMessage("Hello"));
            Playground.AddChatItem(member, Kind.Message, ("message", "Hello"));
        }

        await Core.SendClan("de", "Come in");
    }
}
