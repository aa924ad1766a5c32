/*
 * Takes two clans of three players through a battle by moving the playground's clock: to just
 * before the start, into the battle, and a day on to its end. In between, both clans score and the
 * rating page is opened, once with a failing server. The flag decides the ending: the result is
 * read on a page that is already open, or the card is tapped and prizes are taken.
 */
using Tarrowind.Clans.Screens.Events;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>A clan battle from its countdown to its end, with prizes or, as in the shipped game, without.</summary>
public sealed class ClanBattleScene : ClanWindowScene
{
    private SamplePlayer rival = null!;

    /// <summary>
    /// As shipped, Configure changes nothing, so the game keeps its own settings.
    /// </summary>
    public ClanBattleScene(bool asShipped) : base(asShipped ? new ClansPlayground { Configure = static _ => { } } : null)
    {
        HoldBackBadges();
        Await("two clans of three, on Saturday morning", async () =>
        {
            Playground.Skip(TimeSpan.FromDays(5));
            var mate = await Playground.AddPlayer("Marigold", icon: 5, country: "fr");
            rival = await Playground.AddPlayer("Foxy", icon: 10, country: "jp");
            await Player.Join(await mate.Found("Stone Owls", emblem: 1));
            await rival.Found("Sly Foxes", emblem: 2);
            // Brings both clans to three: Marigold, the player and Pepper against Foxy, Ragna and
            // Woolly.
            foreach (var (name, icon, founder) in new[] { ("Pepper", 3, mate), ("Ragna", 6, rival), ("Woolly", 8, rival) })
                await (await Playground.AddPlayer(name, icon)).Join(founder.State.Clan!);
            // The player's own state is brought up to date, as Pepper joined after the player did.
            await Player.Refresh();
        });
        OpenWindow();
        Step("there is no rating yet", () => Click(Card));
        Await("the battle begins", () => Skip(TimeSpan.FromHours(4)));
        Check("it runs", () => Card.BattleState == BattleEventCard.CardState.InBattle);
        Await("both clans score", async () =>
        {
            // The page opened before the start is closed, so that the next tap on the card loads
            // the rating afresh.
            Shown<BattleEventFragment>().CloseRequest();
            await rival.Refresh();
            await rival.Earn(90);
            await Player.Earn(75);
            await Player.Refresh();
        });
        Step("the rating does not load", () =>
        {
            // Only one request fails, so the repeat button succeeds.
            FailOnce("/clans/clan-user/battle-info");
            Click(Card);
        });
        Step("try again", () => ClickFront(Texts.KrgcUiRepeat));
        Check("both are in it", () => All<ClanCellController>().Count() == 2 && Shows("Sly Foxes"));
        Step("the players", () => ClickFront(Texts.ClansBattleTabPlayers));
        Step("the best one", () => Click(All<TopUserCellController>().First()));
        Step("back to the landing", () => Shown<ProfileFragment>().CloseAllRequest());
        Check("the failure is forgotten", () => !Shows(Texts.ClansErrorCommonTitle));
        if (asShipped)
        {
            Step("watch the rating", () => Click(Card));
            // The rating page stays open here while the battle ends, and has to show the result by
            // itself.
            Await("the battle ends meanwhile", () => Skip(TimeSpan.FromDays(1)));
            Check("the result is told, and no prize",
                () => Shows(Texts.ClansBattlePlace(2)) && !Shows(Texts.ClansBattleReward));
        }
        else
        {
            Await("the battle ends", () => Skip(TimeSpan.FromDays(1)));
            Check("a reward waits", () => Card.BattleState == BattleEventCard.CardState.EndBattle);
            Step("see the result", () => Click(Card));
            Step("take the rewards", () => ClickFront(Texts.ClansBattleReward));
            // Foxy's 90 points beat the player's 75, which makes both prizes second ones. The
            // pattern also demands that there are exactly these two, in this order.
            Check("they are given", () => Player.Game.Prizes is ["top 2", "clan 2"]);
        }

        Await("leave", () =>
        {
            Shown<BattleEventFragment>().CloseRequest();
            return Stage.DelayReal(1);
        });
        Check("the card has gone", () => !Shows<ClanBattleCard>());
    }

    /// <summary>
    /// Looked up on each use, so a step doesn't hold on to a card that the landing has replaced.
    /// </summary>
    private ClanBattleCard Card => Shown<ClanBattleCard>();

    private Task Skip(TimeSpan span)
    {
        // The jump itself takes no time. The real delay after it gives the window time to notice
        // the new hour.
        Playground.Skip(span);
        return Stage.DelayReal(2);
    }
}
