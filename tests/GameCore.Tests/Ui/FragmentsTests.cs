/*
 * Drives the stack of pages in the game screen's panel through opening, back presses, dragging,
 * loading and closing. The test class is itself the provider of custom pages: its constructor
 * registers it with the fragments system, and GetCustomFragment answers a key with a new Page, or
 * with null for "unknown". Tests open pages through Open, which lets each one settle, and read the
 * top page through Stack and Current.
 */
using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Tests.Ui;

public class FragmentsTests : ICustomFragmentProvider
{
    private readonly TestInterface game = new();

    /// <summary>
    /// The handler is attached before the PanelsController gets the factory, so it is in place when
    /// the fragments system is built.
    /// </summary>
    public FragmentsTests() => game.Screens.Connect(ScreenType.Game, (factory, root) =>
    {
        factory.FragmentsSystemBuilding += system => system.AddCustomFragmentProvider(this);
        return new PanelsController(factory, root);
    });

    /// <summary>
    /// Single throws unless exactly one stack exists, so this works only while a panel is open.
    /// </summary>
    private FragmentsController Stack => game.Canvas.All<FragmentsController>().Single();

    /// <summary>
    /// The cast fails for built-in pages such as the settings; tests that open those compare the
    /// FragmentId instead.
    /// </summary>
    private string Current => ((Page)Stack.CurrentFragment!).Key;

    [Fact]
    public void Every_back_press_closes_one_page_and_the_last_one_the_whole_panel()
    {
        Open("first", "second", "third");

        // A second press does nothing while the page is still on its way out.
        game.Host.PressKey(Key.Escape);
        game.Host.PressKey(Key.Escape);
        game.Host.Run(0.3f);
        Assert.Equal("second", Current);

        // Two pages are left here: the first call closes "second", the next one closes "first" and
        // the panel with it.
        game.GoBack();
        game.GoBack();
        Assert.False(game.Screens.HasOpenedPanels);
        Assert.Empty(game.Canvas.All<FragmentsPanel>(inactiveToo: true));
        Assert.Empty(game.Canvas.All<AlertFrame>());
    }

    [Fact]
    public void A_page_that_is_opened_again_takes_the_place_of_the_old_one()
    {
        Open("first", "second");
        var counts = new List<int>();
        Stack.FragmentsCountChanged += counts.Add;

        // The count is reported once, as 2, so listeners see no 1 or 3 in between while the old
        // page is replaced.
        Open("first");

        Assert.Equal([2], counts);
        Assert.Equal(["second", "first"], game.Canvas.All<Page>().Select(page => page.Key));
    }

    [Fact]
    public void A_page_that_is_opened_while_the_last_one_leaves_stays()
    {
        Open("first");
        // No time passes after this press, so the next page is opened while the panel's only page
        // is still leaving.
        game.Host.PressKey(Key.Escape);

        Open("second");

        Assert.Equal("second", Current);
        Assert.Equal(1, Stack.CurrentFragment!.Alpha);
        Assert.True(game.Screens.HasOpenedPanels);
    }

    /// <summary>
    /// Exactly half the width still springs back; the limit itself does not close the page.
    /// </summary>
    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(0.51f, false)]
    public void A_page_that_is_pushed_aside_by_its_title_closes_beyond_its_half(float part, bool stays)
    {
        Open("first", "second");
        var title = Stack.CurrentFragment!.All<Ribbon>().Single();
        // ToScreen gives pixels, while the drag is measured in the units of Stack.Width, hence the
        // division by the step.
        var from = title.ToScreen(title.Size / 2) / game.Host.Stage.Screen.Step;

        game.Host.Drag(from, from + new Vector2(Stack.Width * part, 0));
        game.Host.Run(0.3f);

        Assert.Equal(stays ? "second" : "first", Current);
    }

    [Fact]
    public void A_page_that_nobody_knows_leaves_the_way_free_for_others()
    {
        // Neither request finds a page: the provider returns null for the key, and nothing here
        // supplies the clan page. No empty panel may remain.
        game.Screens.OpenCustomFragment("unknown");
        game.Screens.OpenFragment(ClanFragmentKind.ClanInfo);
        game.Host.Run(0.1f);
        Assert.False(game.Screens.HasOpenedPanels);

        game.Screens.OpenFragment(CoreFragmentKind.Settings);
        // Requested with no frame in between, the second page does not displace the first, so the
        // settings stay current.
        game.Screens.OpenFragment(CoreFragmentKind.DevMode);
        game.Host.Run(0.3f);

        Assert.Equal(FragmentKindUtils.GetFragmentId(CoreFragmentKind.Settings), Stack.CurrentFragment!.FragmentId);
    }

    [Fact]
    public void A_page_waits_for_its_data_and_tries_again_when_they_do_not_come()
    {
        Open("first");
        var page = Stack.CurrentFragment!;
        var repeats = new List<string>();

        page.ShowLoader("Loading");
        // A second loader call neither replaces the first text nor needs a second HideLoader.
        page.ShowLoader("Still loading");
        game.Host.Run(0.3f);
        Assert.True(page.Shows("Loading"));

        page.HideLoader();
        page.ShowError(() => repeats.Add("first"), "No luck", "Nobody answers");
        // While one error is up, another is ignored: the first text stays and only the first
        // callback runs on the tap.
        page.ShowError(() => repeats.Add("second"), "No luck either", "");
        game.Host.Run(0.3f);
        Assert.False(page.Shows("Loading"));
        Assert.True(page.Shows("No luck"));

        game.Host.Tap(page.All<Button>().Single());
        game.Host.Tap(page.All<Ribbon>().Single());
        game.Host.Run(0.3f);
        Assert.False(page.Shows("No luck"));
        Assert.Equal(["first"], repeats);
    }

    [Fact]
    public void A_page_is_given_its_data_and_none_comes_from_a_provider_that_has_left()
    {
        game.Screens.OpenCustomFragment("first", new Dictionary<string, object> { ["title"] = "Owls" });
        game.Host.Run(0.3f);
        Assert.True(Stack.Shows("Owls"));

        // Without its provider the key "second" leads to no page, and the open page must stay
        // untouched.
        game.Canvas.All<FragmentsPanel>().Single().FragmentsSystem!.RemoveCustomFragmentProvider(this);
        Open("second");

        Assert.Equal("first", Current);
    }

    [Fact]
    public void Pages_under_keys_are_made_anew_for_each_opening_and_faulty_entries_spoil_no_others()
    {
        // An empty key and a missing factory are skipped, and of two factories under one key the
        // later wins, hence "new".
        var pages = new ExternalFragments(
            ("", () => new Page("a")), ("news", null), ("news", () => new Page("old")), ("news", () => new Page("new")));

        var first = pages.GetCustomFragment("news");
        var second = pages.GetCustomFragment("news");

        Assert.Equal("new", ((Page)first!).Key);
        Assert.NotSame(first, second);
        Assert.Null(pages.GetCustomFragment(""));
    }

    [Fact]
    public void A_panel_that_is_closed_takes_all_its_pages_along()
    {
        Open("first", "second");

        game.Canvas.All<FragmentsPanel>().Single().Close();
        game.Host.Run(0.5f);

        Assert.False(game.Screens.HasOpenedPanels);
        Assert.Empty(game.Canvas.All<Page>(inactiveToo: true));
    }

    Fragment? ICustomFragmentProvider.GetCustomFragment(string fragmentKey) =>
        fragmentKey == "unknown" ? null : new Page(fragmentKey);

    private void Open(params string[] keys)
    {
        foreach (var key in keys)
        {
            // The pages are stacked on an open panel, which is why checkShowed is off. The run
            // after each lets its entrance finish, so that later presses meet a settled page.
            game.Screens.OpenCustomFragment(key, checkShowed: false);
            game.Host.Run(0.3f);
        }
    }

    private sealed class Page : Fragment, IDataInjectingFragment
    {
        public Page(string key) : base(key)
        {
            Key = key;
            Frame.Width = 300;
            Frame.Height = 200;
        }

        public string Key { get; }

        /// <summary>
        /// Only the first character of the key counts, so keys with the same initial share an id,
        /// and an empty key throws.
        /// </summary>
        public override int FragmentId => FragmentKindUtils.GetFragmentId(Key[0]);

        /// <summary>
        /// The data must hold a string under "title"; a dictionary without that key throws here.
        /// </summary>
        public void Inject(IReadOnlyDictionary<string, object> data) => Frame.Ribbon.Title = (string)data["title"];
    }
}
