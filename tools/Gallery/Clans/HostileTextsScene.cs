/*
 * Opens one page after another with names and descriptions that strain the layout. The first
 * awaited step creates, for each name, a member of the player's clan and a founder with a clan of
 * that name. Later steps pick founders by their index, so the order of the names is part of the
 * script. The removal of a member is only asked about and cancelled, which keeps the clan whole
 * for the pages after it.
 */
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The pages of the shipped game, with the worst texts that players can write, and with very large numbers.</summary>
public sealed class HostileTextsScene : ClanWindowScene
{
    private const string Wide = "WWWWWWWWWWWWWWW";
    private const string Stacked = "Z\u0301\u0302\u0303\u0304\u0306\u0307a\u0316\u0317\u0318\u0319\u031c\u031do";

    /// <summary>
    /// Steps below refer to this order: index 1 is written from right to left and index 2 has the
    /// stacked accents. Append new names at the end.
    /// </summary>
    private static readonly string[] names =
        ["<size=60>Big", "مرحبا بالعالم", Stacked, "😀😀😀😀😀😀😀", "{0} {1}", "城城城城城城城城城城城城城城城"];

    /// <summary>
    /// Has the same order as the names, so founders[2] leads the clan called Stacked.
    /// </summary>
    private readonly List<SamplePlayer> founders = [];

    public HostileTextsScene() : base(new ClansPlayground { Nickname = Wide, Configure = static _ => { } })
    {
        HoldBackBadges();
        Await("every name has a clan, and a member in the player's", async () =>
        {
            Playground.Skip(TimeSpan.FromDays(5));
            var clan = await Player.Found(new string('W', 25), description: new string('W', 255));
            foreach (var (index, name) in names.Index())
            {
                var member = await Playground.AddPlayer(name, icon: index + 2, country: "ae");
                await member.Join(clan);
                // Subtracting the index gives each member different earnings, from 9,876,543 down
                // to 9,876,538, all with seven digits.
                await member.Earn(9_876_543 - index);
                // Records the member as a friend whom the player brought, which gives the page of
                // friends something to list.
                Playground.Server.Referrals.AddInstallation(Player.Id, member.Id);
                founders.Add(await Playground.AddPlayer(name, icon: index + 9, country: "ae"));
                // The description holds all six names on lines of their own, so each of these
                // clans shows every script at once.
                await founders[^1].Found(name, isPublic: false, emblem: index + 1, string.Join('\n', names));
            }

            // The members joined through their own cores, so the player's copy of the clan must be
            // loaded again before the pages read it.
            await Player.Refresh();
        });
        OpenWindow();
        StepAndWait("the clans", () => Context.Open.ShowClanTop(TopType.World));
        StepAndWait("the players", () => ClickFront(Texts.ClansTopTabPlayers));
        StepAndWait("the members", () => Context.Open.ShowClanInfo(Core.State.Clan!));
        Step("the last of them", () => Shown<UsersListController>().All<LongList>().Single().Part = Vector2.Zero);
        Check("a mark stands for the player's own row", () => Shown<UsersListController>().All<TopMarkController>().Any());
        Step("the menu of one", () => Click(All<UserCellController>().Last()));
        Step("remove them?", () => ClickFront(Texts.ClansCmKick));
        Step("no", () => ClickFront(Texts.Cancel));
        Step("the form", () => Context.Open.ShowClanEdit());
        StepAndWait("a clan that is written from the right", () => Context.Open.ShowClanInfo(founders[1].State.Clan!));
        StepAndWait("one with stacked accents", () => Context.Open.ShowClanInfo(founders[2].State.Clan!));
        StepAndWait("its founder", () => Context.Open.ShowPlayerInfo(founders[2].Id, clan: founders[2].State.Clan));
        StepAndWait("the player", () => Context.Open.ShowPlayerInfo(Player.Id, clan: Core.State.Clan));
        StepAndWait("their badges", () => Context.Open.ShowPlayerBadges());
        StepAndWait("their friends", () => Context.Open.ShowInvites());
        StepAndWait("the battle", () => Context.Open.ShowBattleEvent());
    }
}
