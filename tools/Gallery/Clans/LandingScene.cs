/*
 * Takes the landing page through the states of a membership: request waiting, accepted, removed,
 * own clan, disbanded and server error. Nearly every state is made through Change, which alters
 * the server's data and then has the panel load it again. The last steps leave the story and show
 * cards that are normally hidden. Each state starts from the one before, so the steps can't be
 * reordered freely.
 */
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The landing page of a player who applies, is accepted and removed, then founds and disbands their own clan.</summary>
public sealed class LandingScene : ClanWindowScene
{
    /// <summary>
    /// Founds the clan in the first change and later accepts and removes the player, so the
    /// variable is null before that change.
    /// </summary>
    private SamplePlayer otto = null!;

    public LandingScene()
    {
        HoldBackBadges();
        OpenWindow();
        Change("apply to a clan", async () =>
        {
            otto = await Playground.AddPlayer("Captain Otto", score: 8420);
            await Player.Join(await otto.Found("Night Watchers of the Oak", isPublic: false, emblem: 4));
        });
        Check("the request is waiting", () => Shows(Texts.ClansNoclanRequestT));
        Change("be accepted", async () =>
        {
            // The request arrived without this player's state knowing, so it is refreshed before
            // the answer. Promoting an applicant accepts them; promoting a member raises their
            // role.
            await otto.Refresh();
            await otto.Core.PromotePlayer(Player.Id);
            await otto.Say("Welcome! Who is ready for Saturday?");
        });
        Change("be removed", () => otto.Core.KickFromClan(Player.Id));
        Check("it says so", () => Shows(Texts.ClansNoclanKickedT));
        Change("found a clan, which three want to join", async () =>
        {
            var clan = await Player.Found("Stone Owls", isPublic: false);
            await Player.Earn(1250);
            foreach (var nickname in (string[])["Pepper", "Marigold", "Tobias"])
                await (await Playground.AddPlayer(nickname)).Join(clan);
        });
        // One for each of the three requests to the closed clan.
        Check("the plate counts them", () => Shows("+3"));
        Change("accept them, and wait for the battle", async () =>
        {
            // The list is copied first, as accepting people can change Users during the loop. The
            // founder is left out, since they are in the same collection.
            foreach (var applicant in Core.State.Clan!.Users.Where(user => user.Id != Player.Id).ToList())
                await Core.PromotePlayer(applicant.Id);
            // 5.2 days are 5 days, 4 hours and 48 minutes.
            Playground.Skip(TimeSpan.FromDays(5.2));
        });
        Change("disband it", () => Core.DeleteClan());
        Check("it says so", () => Shows(Texts.ClansNoclanDisbandedT));
        Change("the server dies", () =>
        {
            // Nothing fails in this line. The fault is met when Change loads the clan again right
            // after.
            Playground.Server.Faults.Set("/clans", Fault.Dead);
            return Task.CompletedTask;
        });
        // A plain step, as the tap on retry has to load the clan by itself; Change would do it for
        // the page and hide a button that does nothing.
        Step("try again when it is back", () =>
        {
            Playground.Server.Faults.Clear();
            Click(Texts.ClansUiRetry);
        });
        Check("the error is gone", () => !Shown<LandingClanPanel>().Error.IsShown);
        Step("all the cards that there are, the last one marked", () =>
        {
            // Includes inactive cards, and must come before the mark is set, because Shown finds
            // only what is active.
            foreach (var card in All<BaseCard>(inactiveToo: true))
                card.Active = true;
            Shown<DriftlogCard>().Mark.EventsCount = 12;
        });
        Step("follow the arrow", () => Click(Shown<CardsListController>().MoveNextButton));
        Step("our games", () => Context.Open.ShowFragment(ClanFragmentKind.Games));
    }

    /// <summary>
    /// Awaits the change before reloading, so the panel can't show the old state. The delay then
    /// leaves time for the page to settle before the next check.
    /// </summary>
    private void Change(string name, Func<Task> change) => Await(name, async () =>
    {
        await change();
        await Shown<LandingClanPanel>().RevalidateClan(showLoader: true);
        await Stage.DelayReal(0.5f);
    });
}
