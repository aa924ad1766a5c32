/*
 * Goes through the rankings: clans of the country, search, the world with the player's own clan,
 * players, and a failure of the server with recovery. Most steps act on the page that the first of
 * them opened, so their order matters. TopMarkController serves as the sign that the own clan's
 * row is out of sight, and the checks follow it as the list scrolls.
 */
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The rankings of the sample world, and the search.</summary>
public sealed class ClanTopsScene : ClanWindowScene
{
    public ClanTopsScene() : base(new ClansPlayground { HasSampleWorld = true })
    {
        HoldBackBadges();
        OpenWindow();
        StepAndWait("the clans of the country", () => Context.Open.ShowClanTop(TopType.Local));
        StepAndWait("search", () => ClickFront(Texts.ClansNoclanFind));
        StepAndWait("for what is not there", () => Find("Zzzz"));
        // A search without a match still fills the list with other clans, so the text tells the
        // two cases apart, not the number of rows.
        Check("others are offered", () => Shows(Texts.ClansTopNotFound) && Page.ClanTopList.Rows.Count > 0);
        StepAndWait("for any clan that is open", () =>
        {
            Click(Page.All<Switch>().First());
            Find("");
        });
        // All would also hold for an empty list; the text that something was found is therefore
        // checked as well.
        Check("all are open", () => Shows(Texts.ClansTopFoundT) && Page.ClanTopList.Rows.All(static row => row.Entry.IsPublic));
        StepAndWait("leave the search", () => Page.OnBackPress());
        Await("found a clan", async () =>
        {
            await Player.Found("WWWWWWWWWWWWWWWWWWWWWWWWW", isPublic: false, emblem: 3);
            // So few points place the clan below the rows in view, which the check for the mark
            // needs.
            await Player.Earn(40);
            await Stage.DelayReal(1);
        });
        Step("open the kinds", () => Click(Page.All<Dropdown>().First()));
        StepAndWait("the world", () => ClickFront(Texts.ClansTopWorld));
        Check("the own clan is further down", () => Shows<TopMarkController>() && Shows(Texts.ClansTopBestCountries));
        // Zero is the end of the list, not its start. Reaching it brings in the own clan's row, as
        // the check after the way back expects.
        StepAndWait("scroll to the end", () => Page.ClanTopList.All<LongList>().Single().Part = Vector2.Zero);
        StepAndWait("back to the top", () => Click(Shown<ScrollButtonControl>().Children[0]));
        Check("the own clan has come, and is out of sight", () => Shows<TopMarkController>());
        StepAndWait("go there", () => Click(Shown<TopMarkController>()));
        Check("it is in sight", () => !Shows<TopMarkController>());
        StepAndWait("the players", () => ClickFront(Texts.ClansTopTabPlayers));
        StepAndWait("the server is gone", () =>
        {
            // Unlike FailOnce, this gives no number of tries, and the next step lifts it with
            // Clear. The tap on the first tab then makes the request that fails.
            Playground.Server.Faults.Set("/clans", Fault.Dead);
            Click(Page.All<Tab>().First());
        });
        StepAndWait("and back", () =>
        {
            // The fault must be lifted before the tap, or the repeated request would fail as well.
            Playground.Server.Faults.Clear();
            ClickFront(Texts.KrgcUiRepeat);
        });
        Check("the clans are there again", () => Page.ClanTopList.Rows.Count > 0);
    }

    private ClanTopFragment Page => Shown<ClanTopFragment>();

    private void Find(string name)
    {
        // Single throws unless the page has exactly one field, so a second one added to it would
        // stop the search steps here.
        Page.All<Field>().Single().Text = name;
        Click(Shown<SearchingController>().All<Button>().Single());
    }
}
