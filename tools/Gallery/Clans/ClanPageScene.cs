/*
 * Plays both sides of joining a clan. The player first looks at clans of the sample world, applies
 * to one and withdraws; then they found a clan, answer the applicants, and change a member's role.
 * Withdrawing has to come before founding, as the player must be without a clan by then. The
 * checks count roles and requests, so they depend on how many applicants were added and answered
 * earlier.
 */
using Tarrowind.Clans.Model;
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The page of a clan as strangers, applicants and its administrator see it.</summary>
public sealed class ClanPageScene : ClanWindowScene
{
    private static readonly string[] applicants = ["Marigold", "WWWWWWWWWWWWWWW", "<b>Rusty</b>", "مرحبا بالعالم"];

    /// <summary>
    /// Empty until the first awaited step has searched the sample world. Before that, Closed and
    /// the other lookups with First would throw.
    /// </summary>
    private List<Clan> clans = [];

    public ClanPageScene() : base(new ClansPlayground { HasSampleWorld = true })
    {
        Await("look around", async () => clans = (await Core.SearchClan(default, 1)).Value!);
        HoldBackBadges();
        OpenWindow();
        StepAndWait("a clan that asks for too much",
            () => Context.Open.ShowClanInfo(clans.First(static clan => clan.JoinRequirement > 0)));
        Step("its members", () => ClickFront(Texts.ClansClanTabUsers));
        Step("its badges", () => ClickFront(Texts.ClansClanTabBadges));
        Await("a new one without badges", async () =>
        {
            Context.Open.ShowClanInfo(await (await Playground.AddPlayer("Moth")).Found("Night Moths", isPublic: true, emblem: 3));
            await Stage.DelayReal(1);
        });
        // Closed does not look at JoinRequirement, so the score set here has to be enough for
        // whichever clan it picks.
        Step("become better", () => Player.Game.Score = 500);
        StepAndWait("one by request", () => Context.Open.ShowClanInfo(Closed));
        Await("apply", async () =>
        {
            Click(Header.JoinButton);
            await Stage.DelayReal(1.5f);
        });
        // IsUserInClan is already true while a request is waiting, although the clan has not
        // accepted anyone. After the withdrawal it is false again.
        Check("the page has closed", () => Core.State.IsUserInClan && !Shows<ClanInfoFragment>());
        StepAndWait("wait for the answer", () => Context.Open.ShowClanInfo(Closed));
        StepAndWait("withdraw", () => Click(Header.JoinCancelButton));
        Check("nothing was asked", () => !Core.State.IsUserInClan);

        Await("found a clan that others apply to", async () =>
        {
            // The sentence has 25 characters with its final space, so ten of them make a
            // description of 250.
            var clan =
                await Player.Found("Stone Owls", isPublic: false, emblem: 2,
                    string.Concat(Enumerable.Repeat("Wise birds, thick walls. ", 10)));
            // The index sets icon and score: the first applicant gets icon 1 and score 0, the
            // fourth gets icon 4 and score 390. The clan isn't public, so each Join leaves a
            // request.
            foreach (var (index, nickname) in applicants.Index())
                await (await Playground.AddPlayer(nickname, icon: index + 1, score: 130 * index)).Join(clan);
            Context.Open.ShowClanInfo(clan, InfoType.Requests);
            await Stage.DelayReal(1);
        });
        Step("answer three", () =>
        {
            // The first two cells get a tap on their last button and the third on its first, so
            // both kinds of answer occur. The fourth request stays open for the check at the end.
            foreach (var (index, cell) in All<JoinRequestCell>().Take(3).Index())
                Click(index == 2 ? cell.All<Button>().First() : cell.All<Button>().Last());
        });
        Await("the answers stay", () => Stage.DelayReal(1.5f));
        Step("the members", () => ClickFront(Texts.ClansClanTabUsers));
        Step("tap one", () => Click(All<UserCellController>().ElementAt(1)));
        StepAndWait("promote them", () => ClickFront(Texts.ClansCmPromote));
        // The founder counts as a moderator too, so one promotion takes the count from 1 to 2, and
        // the demotion takes it back to 1.
        Check("there are two with a role", () => Core.State.Clan!.Users.Count(static user => user.Role.IsModerator()) == 2);
        Step("tap them again", () => Click(All<UserCellController>().ElementAt(1)));
        StepAndWait("demote them", () => ClickFront(Texts.ClansCmDemote));
        Check("there is one again", () => Core.State.Clan!.Users.Count(static user => user.Role.IsModerator()) == 1);
        Step("the upgrades", () => ClickFront(Texts.ClansClanTabUpgrades));
        StepAndWait("the requests by themselves", () => Context.Open.ShowClanJoinRequests());
        Check("one is left", () => Shown<ClanJoinRequestsFragment>().All<JoinRequestCell>().Count() == 1);
    }

    /// <summary>
    /// Searches the list again at each access. Applying, waiting and withdrawing reach the same
    /// clan because the list keeps its order and the first match is taken.
    /// </summary>
    private Clan Closed => clans.First(static clan => !clan.IsPublic && clan.Amount < clan.Capacity);

    private ClanInfoControllerLandscape Header => Shown<ClanInfoControllerLandscape>();
}
