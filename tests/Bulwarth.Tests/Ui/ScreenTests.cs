/*
 * Puts a ScreenSystem above a Clickable that fills the canvas and checks how the back key, fading
 * and input work together. Hiding a screen writes its type to told, and clicks write "city" or
 * "button", so the list shows who reacted and in which order. Since fades take time, the length of
 * each run decides whether a step meets a screen that is still fading or one that has settled.
 */
namespace Tarrowind.Bulwarth.Tests.Ui;

public class ScreenTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly ScreenSystem system = new();
    private readonly List<string> told = [];
    private readonly Screen map, store;

    public ScreenTests()
    {
        map = new TestScreen(ScreenType.Map);
        store = new TestScreen(ScreenType.Store);
        foreach (var screen in new[] { map, store })
            screen.OnHide = () => told.Add(screen.Type.ToString());
        host.Show(new Game(new Canvas { Children = [new Clickable(() => told.Add("city")) { Anchor = Anchor.Fill }, system] }));
        host.Run(0.5f);
    }

    [Fact]
    public void The_back_key_closes_the_latest_screen_and_asks_before_it_leaves_the_game()
    {
        system.ShowScreen(map);
        system.ShowScreen(store);
        system.ShowScreen(map);
        host.Run(0.3f);

        for (var press = 0; press < 3; press++)
        {
            // Checked before each press, so the question can only come from the third. The first
            // press closes Map, shown last, and the second Store; Map was shown twice but closes
            // once.
            Assert.Empty(host.Stage.Root.All<AlertFrame>());
            host.PressKey(Key.Escape);
            host.Run(0.3f);
        }

        Assert.Equal(["Map", "Store"], told);
        Assert.Single(host.Stage.Root.All<AlertFrame>());
    }

    [Fact]
    public void A_screen_that_fades_away_does_nothing_more_and_may_come_back_at_once()
    {
        system.ShowScreen(map);
        host.Run(0.3f);
        host.PressKey(Key.Escape);
        host.PressKey(Key.Escape);
        host.Tap(20, 20);
        // During the fade the second Escape neither hides the map again nor asks about leaving,
        // and the tap does not reach the city behind it.
        Assert.Equal(["Map"], told);

        system.ShowScreen(map);
        host.Run(0.3f);
        Assert.Equal((true, 1), (map.IsShown, map.Alpha));

        system.CloseScreen(map);
        host.Run(0.5f);
        host.Tap(20, 20);
        // The second "Map" comes from CloseScreen; once that fade is over, the same tap gets
        // through to the city.
        Assert.Equal(["Map", "Map", "city"], told);
    }

    [Fact]
    public void The_buttons_of_a_screen_that_fades_away_take_neither_click_nor_key()
    {
        var button = map.Add(new Clickable(() => told.Add("button")) { Size = new(40, 40) });
        system.ShowScreen(map);
        host.Run(0.3f);
        host.Stage.Input.SetFocus(button);

        map.Hide();
        host.PressKey(Key.Enter);
        host.Tap(333, 187);

        // The button had the focus and lies under the tap, yet only the hiding itself is recorded.
        Assert.Equal(["Map"], told);
    }

    [Fact]
    public void A_screen_comes_whole_and_a_double_click_presses_none_of_its_buttons()
    {
        map.Add(new Clickable(() => told.Add("button")) { Size = new(40, 40) });
        system.ShowScreen(map);
        host.RunWithoutPictures(0.3f);
        // While its pictures are missing the screen stays all but invisible instead of appearing
        // in pieces, and the tap below reaches neither its button nor the city.
        Assert.InRange(map.Alpha, 0, 0.02);

        host.Tap(333, 187);
        Assert.Empty(told);

        host.Run(0.5f);
        host.Tap(333, 187);
        Assert.Equal(1, map.Alpha);
        Assert.Equal(["button"], told);
    }

    private sealed class TestScreen : Screen
    {
        public TestScreen(ScreenType type)
        {
            Type = type;
            Content = new Panel(type.ToString()) { Size = new(200, 100) };
        }

        public override ScreenType Type { get; }
    }
}
