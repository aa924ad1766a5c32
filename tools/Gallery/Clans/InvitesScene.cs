/*
 * Runs one of two scripts, chosen by the constructor's flag. Without friends, the page of
 * invitations fails to load, is repeated and turns out empty. With friends, three install the game
 * and one only opens the link; then a reward is taken, first with a lost request and then with a
 * double tap. The amount of crystals noted before the loss is what both payment checks compare
 * with.
 */
using Tarrowind.Clans.Screens.Invites;
using Tarrowind.GameCore.Networking;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Gallery.Clans;

/// <summary>Invitations, for a player with a clan and friends who have come, or for one with neither.</summary>
public sealed class InvitesScene : ClanWindowScene
{
    /// <summary>
    /// The balance before the first try to take a reward; it is not updated between the two tries.
    /// </summary>
    private double crystals;

    public InvitesScene(bool hasFriends)
    {
        if (hasFriends)
            TakeRewards();
        else
            FindNobody();
    }

    private void FindNobody()
    {
        // Set before the window opens, so that no earlier request can load the referrals. It lasts
        // until the next step but one clears it.
        Step("the server is down", () => Playground.Server.Faults.Set("/referrals", Fault.Dead));
        OpenWindow();
        Step("open the invitations", () => Context.Open.ShowInvites());
        Step("try again", () =>
        {
            Playground.Server.Faults.Clear();
            ClickFront(Texts.KrgcUiRepeat);
        });
        Check("nobody has come", () => Shows(Texts.ClansInvNone) && !Shows(Texts.ClansInvCode) && !Shows(Texts.KrgcUiRepeat));
    }

    private void TakeRewards()
    {
        Await("friends install the game", async () =>
        {
            await Player.Join(await (await Playground.AddPlayer("Marigold")).Found("Stone Owls", emblem: 1));
            // The link is opened before each player is added, so that the installation can be
            // matched to the invitation.
            foreach (var (name, icon) in new[] { ("Old Tobias", 2), ("Pepper", 3), ("WWWWWWWWWWWWWWW", 6) })
            {
                await OpenLink();
                await Playground.AddPlayer(name, icon);
            }
        });
        Await("one more only opens the link", OpenLink);
        OpenWindow();
        Step("open the invitations", () => Context.Open.ShowInvites());
        Check("that one is listed too", Shows<UncollectedInviteController>);
        Step("share the tag", () => ClickFront(Texts.ClansInvCode));
        Await("a reward gets lost", () =>
        {
            crystals = Player.Game.Crystals;
            // Set only now, after the page has loaded, so that the fault meets the request for the
            // reward and not the list.
            FailOnce("/referrals");
            ClickFront(Texts.ClansInvTake);
            return Stage.DelayReal(1);
        });
        Check("nothing is paid", () => Player.Game.Crystals == crystals);
        // The second tap comes without a wait, while the first request may still be running. The
        // check then expects the balance to grow by exactly one InviteReward.
        Await("take it again, with a double tap", () =>
        {
            ClickFront(Texts.ClansInvTake);
            ClickFront(Texts.ClansInvTake);
            return Stage.DelayReal(1);
        });
        Check("it is paid once", () =>
            Player.Game.Crystals == crystals + Core.Services.Referrals()!.InviteReward && Shows(Texts.ClansInvTaken));
    }

    /// <summary>
    /// Asks for the player's own link and requests its address, as a friend's browser would. The
    /// answer is not used; only the visit matters.
    /// </summary>
    private async Task OpenLink()
    {
        var link = await Core.Services.Referrals()!.LoadLink(Player.Id);
        await new NetworkBytesRequest(link.Value!).Send(Playground);
    }
}
