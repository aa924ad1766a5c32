/*
 * Follows a request for a resource from the failed first try to gifts that expire. Two other
 * players give to the player, through Give, while the playground's clock is moved on between
 * gifts. The player then takes what fits, and the rest waits until it is too old. Later checks
 * rely on the gifts and the full resource set up before.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Model.Chat;
using Tarrowind.Clans.Screens.Sharing;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The player asks their clan for a resource, and takes what the others give.</summary>
public sealed class GiftsScene : ClanWindowScene
{
    /// <summary>
    /// Both are assigned in the first awaited step of this scene, and the gifts later come from
    /// them.
    /// </summary>
    private SamplePlayer tobias = null!, pepper = null!;

    public GiftsScene()
    {
        HoldBackBadges();
        Await("join a clan", async () =>
        {
            tobias = await Playground.AddPlayer("Old Tobias", icon: 2);
            pepper = await Playground.AddPlayer("Pepper", icon: 3);
            await pepper.Join(await tobias.Found("Stone Owls"));
            await Player.Join(tobias.State.Clan!);
        });
        OpenWindow();
        Step("what to ask for", () => Click(Texts.ClansChatRequestRes));
        // The fault is set before the tap, so that it meets this request. The page has to stay
        // open after the failure, as the next step taps the same item again.
        Step("ask while the server is down", () =>
        {
            FailOnce("/clans/clan-user/request-resource");
            Click(All<GameResourceItem>().First());
        });
        Step("ask again", () => Click(All<GameResourceItem>().First()));
        Check("the page has closed", () => !Shows<ResourceRequestFragment>());
        // The first request gets 2 + 3 = 5 gifts, two hours apart. Five hours after the start the
        // player asks for the resource at index 1, and that request gets 4. The warehouse is
        // validated after each round for the first request, before the clock moves on.
        Await("gifts come, some of them later", async () =>
        {
            await Give(tobias, 2);
            await Core.State.Warehouse!.ValidateWithServer();
            Playground.Skip(TimeSpan.FromHours(2));
            await Give(pepper, 3);
            await Core.State.Warehouse!.ValidateWithServer();
            Playground.Skip(TimeSpan.FromHours(3));
            await Core.State.Warehouse!.RequestResource(SampleGame.Resources[1], SampleGame.RequestAmount);
            await Give(pepper, 4);
        });
        Step("see them", () => Click(Texts.ClansChatTakeRes));
        Step("take all, but the game has no room for the second kind", () =>
        {
            // Index 1 is the resource of the second request, so its four gifts cannot be taken and
            // are left for the steps below.
            Player.Game.FullResource = 1;
            ClickFront(Texts.ClansResTakeAll);
        });
        Await("those stay", () => Stage.DelayReal(0.5f));
        Await("the page closes", () => Stage.DelayReal(2));
        Check("the others are taken", () => !Shows<ResourceTakeFragment>() && Player.Game.Stock is [30, 20, 20]);
        Step("see the rest", () => Context.Open.ShowResourceTake());
        Await("they wait for too long", () =>
        {
            // Four days are longer than a gift lasts, so the untaken ones vanish while the page is
            // open. The delay gives it time to notice.
            Playground.Skip(TimeSpan.FromDays(4));
            return Stage.DelayReal(1);
        });
        Check("none is left to take", () =>
            !Shows<ResourceTakeItem>() && Shows(Texts.ClansResNoGifts) && !All<SubmitControl>().Single().Interactable);
    }

    /// <summary>
    /// Finds the request in the donor's own timeline and sends the gifts one after another, each
    /// awaited. First throws if nobody has asked yet.
    /// </summary>
    private static async Task Give(SamplePlayer donor, int times)
    {
        // Items without a request id are other entries of the chat and are passed over. The newest
        // come first, so the last round of gifts goes to the second request.
        var request = (await donor.Core.GetTimeline(1)).Value!.FeedItems.OfType<ClanChatFeedItem>()
            .First(static item => !string.IsNullOrEmpty(item.info.requestId));
        for (var i = 0; i < times; i++)
            await donor.State.Warehouse!.SendResource(request);
    }
}
