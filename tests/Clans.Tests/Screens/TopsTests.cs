/*
 * Checks the tops of clans and players: paging, changing the kind and the period, searching, the
 * mark of the player's own place, and recovery after failures. A script opens ClanTopFragment and
 * works on its two lists, ClanTopList and PlayerTopList, partly by taps and partly by setting
 * dropdowns and the scroll position directly. Moving a LongList to its end makes it ask for the
 * next page, so the tests steer paging through Part and Scrolled. What was asked is read from the
 * server's record of requests, and Faults decides how the server replies.
 */
using System.Numerics;
using Tarrowind.Clans.Model.Tops;
using Tarrowind.Clans.Screens.ClanForm;
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class TopsTests : ClanPagesTest
{
    /// <summary>
    /// The requests for a page of the top and for a search, used both to set faults and to look up
    /// what was sent.
    /// </summary>
    private const string Top = "/clans/top/get-top", Search = "/clans/clan/search";

    [Fact]
    public void A_failed_page_is_asked_for_again_and_an_empty_one_ends_the_paging() => Play(async () =>
    {
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        var list = page.All<LongList>().Single();

        // The first page has already come while opening, so the failure hits the request for page
        // 2.
        Faults.Set(Top, Fault.Status500, times: 1);
        // Four arrivals at the end give three requests: page 2 fails, page 2 comes, page 3 comes
        // empty, and the fourth arrival asks for nothing.
        for (var i = 0; i < 4; i++)
        {
            // Going back to the start first makes the following jump a new arrival at the end.
            list.Scrolled = 0;
            await Pause(0.1f);
            list.Part = Vector2.Zero;
            await Pause(2.5f);
        }

        Assert.Equal(["1", "2", "2", "3"], World.Server.Requests.To(Top).Select(static request => request["page"]));
        // Places that run from 1 without gaps or repeats show that asking twice for page 2 did not
        // add its rows twice.
        Assert.Equal(Enumerable.Range(1, list.Count), page.ClanTopList.Rows.Select(static row => (int)row.Place));
        Assert.True(list.Count > 25);
    }, hasSampleWorld: true);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_on_a_clan_counts_although_the_next_page_comes_in_the_middle_of_it(bool hasMore) => Play(async () =>
    {
        // Gives the top one clan to click in the run without a sample world.
        await ClanOf("Bob");
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        page.ClanTopList.ReloadTop();
        await Pause(0.4f);
        var list = page.All<LongList>().Single();
        // Asks for the next page shortly before the press, so that its answer falls between press
        // and release.
        list.Part = Vector2.Zero;
        await Pause(0.4f);
        var rows = list.Count;
        // Takes the fourth row where there are enough, and otherwise the first.
        var row = list.All<ClanCellController>().ElementAt(list.Count > 3 ? 3 : 0);
        // Remembered before the press, so the page that opens is compared with the clan that was
        // pressed, whatever the row shows later.
        var clan = row.Entry;
        var at = row.ToScreen(row.Size / 2);

        Host.Stage.Input.Press(0, at);
        await Pause(2);
        // Confirms the situation before letting go: page 2 has been asked for, and the list has
        // grown only if there was more to come.
        Assert.Equal("2", World.Server.Requests.To(Top)[^1]["page"]);
        Assert.Equal(hasMore, list.Count > rows);
        Host.Stage.Input.Release(0, at);
        await Settle();

        Assert.Equal(clan.Title, World.All<ClanInfoFragment>().Single().Title);
    }, hasSampleWorld: hasMore);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_late_answer_for_another_kind_changes_nothing(bool isFailure) => Play(async () =>
    {
        await ClanOf("Bob");
        var late = new TaskCompletionSource();
        // Only the first request, for the clans of the world, is hit. The one for the
        // recommendations gets its answer at once and so overtakes it.
        Faults.Set(Top, isFailure ? Fault.Silence : Fault.Hold(late.Task), times: 1);
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        page.All<Dropdown>().First().Index = (int)TopType.Recommendations;
        await Settle();
        var recommended = Assert.Single(page.ClanTopList.Rows);

        late.SetResult();
        // A silent server sends nothing, so the failure comes only when the client gives up, which
        // takes far longer than a held answer. Completing the task has no effect in that case.
        await Pause(isFailure ? 65 : 2);

        // The very same row object has to be there, so a list rebuilt with equal content would
        // fail too.
        Assert.Same(recommended, Assert.Single(page.ClanTopList.Rows));
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));
    });

    [Fact]
    public void A_search_sends_what_was_chosen_survives_a_failure_and_ends_with_one_step_back() => Play(async () =>
    {
        await ClanOf("Bob");
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.Local));
        await Tap(Texts.ClansNoclanFind);
        var search = page.All<SearchingController>().Single();
        var name = search.All<Field>().Single();
        var find = search.All<Button>().Single();
        name.Text = "Bo";
        // Two letters are not enough to search.
        Assert.False(find.Interactable);

        // Taps the third flag, the player's own country. Before it are "any" and the unknown country.
        var flags = search.All<SearchCountrySelector>().Single();
        // The offset is counted from the middle of the selector, so this tap depends on how the
        // flags are laid out.
        var third = flags.ToScreen(flags.Size / 2 + new Vector2(84, 10));
        Host.Stage.Input.Press(0, third);
        Host.Stage.Input.Release(0, third);
        Host.Stage.Input.SetFocus(flags.All<Control>().Last());
        // Two steps right and two steps left: the search below must still send "de", the country
        // of the flag that was tapped.
        foreach (var key in (Key[])[Key.Right, Key.Right, Key.Left, Key.Left])
        {
            await Pause();
            Host.Stage.Input.PressKey(new KeyPress(key));
        }

        await Tap(search.All<Switch>().First());
        name.Text = "Bob";
        // Covers the client's own repeats as well, so the first tap ends in an error and the
        // second gets through without clearing the fault.
        Faults.Set(Search, Fault.Dead, AllTries);
        await Tap(find);
        Assert.True(World.Shows(Texts.ClansNotifErrorNetworkConnection));
        // Nothing is entered again, so the form must have kept the name, the country and the
        // switch.
        await Tap(find);

        var sent = World.Server.Requests.To(Search)[^1];
        Assert.Equal(("Bob", "de", "1"), (sent["search"], sent["country"], sent["public"]));
        Assert.True(World.Shows(Texts.ClansTopFoundT));

        // A refresh while the results are shown must not end the search.
        await World.Player.Refresh();
        Assert.True(search.IsSearchEnabled);
        // One step back leaves the results and the search together, and returns to the top of the
        // player's country without closing the page.
        page.OnBackPress();
        await Settle();
        Assert.False(search.IsSearchEnabled);
        Assert.False(page.IsGone);
        Assert.Equal(TopType.Local, page.ClanTopList.TopType);
        Assert.True(page.Shows("Clan of Bob"));
        // Counted over the whole script: neither the failure nor the way back may ask for the
        // recommendations again.
        Assert.Equal(1, CountOf("clan/search-recommend"));
    });

    [Fact]
    public void A_player_without_a_country_finds_the_clans_of_the_world() => Play(async () =>
    {
        // For an unknown country the page turns to the world instead of showing an empty top of
        // that country.
        World.Player.Game.Player.Country = "unk";

        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.Local));

        Assert.Equal(TopType.World, page.ClanTopList.TopType);
        Assert.False(World.Shows(Texts.ClansTopEmptyCountry));
    });

    [Fact]
    public void A_week_without_gains_in_the_players_country_is_shown_as_such() => Play(async () =>
    {
        await ClanOf("Bob");
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.Local));

        // The last dropdown chooses the period and the first one the kind of top. Both take the
        // number of the enum value as their index.
        page.All<Dropdown>().Last().Index = (int)DateType.Weekly;
        await Settle();

        Assert.True(page.Shows(Texts.ClansTopEmptyCountry));
    });

    [Fact]
    public void The_period_holds_for_clans_and_players_and_a_player_without_a_clan_founds_one_from_here() => Play(async () =>
    {
        await ClanOf("Bob");
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        // Opening has already asked for all time, so these two add the remaining periods in the
        // order expected below.
        foreach (var period in (DateType[])[DateType.Weekly, DateType.Daily])
        {
            page.All<Dropdown>().Last().Index = (int)period;
            await Settle();
        }

        await Tap(Texts.ClansTopTabPlayers);
        // Distinct drops repeated requests for one period, and the comparison then follows the
        // order in which the periods first appeared.
        Assert.Equal(
            [TopPeriods.AllTime, TopPeriods.Weekly, TopPeriods.Daily],
            World.Server.Requests.To(Top).Select(static request => request["type"]).Distinct());
        // The period was chosen while the clans were shown, yet the list of players has taken it
        // over.
        Assert.Equal(DateType.Daily, page.PlayerTopList.DateType);
        Assert.Equal((false, true), (page.ClanTopList.Active, page.PlayerTopList.Active));
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));

        await Tap(Texts.ClansNoclanCreate);
        Assert.Single(World.All<ClanEditFragment>());
    });

    [Fact]
    public void The_mark_of_the_players_own_place_leads_there_only_once_it_has_come() => Play(async () =>
    {
        // A low score keeps the player's own row off the pages loaded first, which the first half
        // of the test needs.
        World.Player.Game.Score = 1;
        await World.Player.Game.Publish();
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        await Tap(Texts.ClansTopTabPlayers);
        var top = page.PlayerTopList;
        var list = page.PlayerTopList.All<LongList>().Single();
        // A position away from the start, so that any jump caused by the mark would be noticed.
        list.Scrolled = 50;
        var mark = top.All<TopMarkController>().Single();
        await Tap(mark);
        await Settle();
        Assert.DoesNotContain(top.Rows, static row => row.IsOwn);
        Assert.Equal(50, list.Scrolled);
        // The mark lies in front of the list, but turning the wheel over it must still scroll the
        // list.
        World.Stage.Input.Wheel(mark.ToScreen(mark.Size / 2), new Vector2(0, -1));
        await Settle();
        Assert.True(list.Scrolled > 50);

        // Loads one page after another until the player's own row is among them.
        while (!top.Rows.Any(static row => row.IsOwn))
        {
            list.Part = Vector2.Zero;
            await Settle();
        }

        // Leaves the own row far away again, so that only the tap on the mark can bring it into
        // view.
        list.Scrolled = 0;
        await Settle();
        await Tap(mark);
        await Settle();

        Assert.True(list.Shows(top.All<TopUserCellController>().Single(static cell => cell.Shows("Alice"))));
    }, hasSampleWorld: true);

    [Fact]
    public void The_mark_of_the_players_own_place_stays_where_the_top_ends_before_it() => Play(async () =>
    {
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        await Tap(Texts.ClansTopTabPlayers);
        // Set after the first page has come: the next one is empty and still gives the player
        // place 300. Their row therefore never arrives, and the mark has to go on showing the
        // place.
        Faults.Set("/game/top/get-timed-top", Fault.Body("""{"response":{"top":[],"player_stat":{"place":300}}}"""));

        page.PlayerTopList.All<LongList>().Single().Part = Vector2.Zero;
        await Settle();

        Assert.True(page.PlayerTopList.All<TopMarkController>().Single().Shows("#300"));
    }, hasSampleWorld: true);

    [Fact]
    public void A_newcomer_from_a_country_without_clans_finds_those_that_suit_them() => Play(async () =>
    {
        // Unlike an unknown country, a known one without clans leads to the recommendations and
        // not to the world.
        World.Player.Game.Player.Country = "ar";

        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.Local));

        Assert.Equal(TopType.Recommendations, page.ClanTopList.TopType);
        Assert.NotEmpty(page.ClanTopList.Rows);
    }, hasSampleWorld: true);

    [Theory]
    [InlineData("/game/player/getByIds", true)]
    [InlineData("/clans/clan/view", false)]
    public void A_top_whose_entries_do_not_load_offers_to_try_again(string entries, bool hasPlayers) => Play(async () =>
    {
        // Bob has both a score and a clan, so that either top has an entry to load.
        await (await World.AddPlayer("Bob", score: 5)).Found("Clan of Bob");
        var page = await Open<ClanTopFragment>(static open => open.ShowClanTop(TopType.World));
        // After an hour, entries kept from the first load no longer serve, so they are asked for
        // again and meet the fault.
        World.Skip(TimeSpan.FromHours(1));
        // The top itself still answers and only the details of its entries fail. That must not be
        // shown as an empty top.
        Faults.Set(entries, Fault.Dead);
        if (hasPlayers)
            await Tap(Texts.ClansTopTabPlayers);
        else
            page.ClanTopList.ReloadTop();
        await Settle();
        Assert.False(World.Shows(Texts.ClansTopEmpty));

        Faults.Clear();
        await Tap(Texts.KrgcUiRepeat);

        Assert.True(page.Shows(hasPlayers ? "Bob" : "Clan of Bob"));
    });
}
