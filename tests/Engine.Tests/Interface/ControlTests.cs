/*
 * Checks the basic controls, from buttons and toggles to the gauge, in a headless host. Most tests
 * show one widget in the middle of the screen, send it input or change its switches, and then read
 * its state or count what its events have told.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class ControlTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));

    [Fact]
    public void The_look_follows_the_pointer_the_focus_and_the_switches_above()
    {
        var button = new Shown();
        var group = new Widget { Size = new(100, 100), Children = [button] };
        host.Show(new Canvas { Children = [group] });
        var middle = new Vector2(333.5f, 187.5f);

        Step(() => host.MoveTo(middle.X, middle.Y), ControlState.Hovered);
        // The pointer leaves the window altogether, which has to end the hovering without any
        // move.
        Step(host.Stage.Input.Leave, ControlState.Normal);
        Step(() => host.MoveTo(middle.X, middle.Y), ControlState.Hovered);
        Step(() => host.Press(middle.X, middle.Y), ControlState.Pressed);
        // The press is held while the pointer is away: the button looks normal, but pressed again
        // when the pointer comes back. Switching the group off and on doesn't end it either.
        Step(() => host.MoveTo(0, 0), ControlState.Normal);
        Step(() => host.MoveTo(middle.X, middle.Y), ControlState.Pressed);
        Step(() => group.Interactable = false, ControlState.Disabled);
        Step(() => group.Interactable = true, ControlState.Pressed);
        Step(() => host.Release(middle.X, middle.Y), ControlState.Hovered);
        // The pointer is still over the button, so the focus wins over hovering.
        Step(() => host.Stage.Input.SetFocus(button), ControlState.Selected);
        Step(() => group.Active = false, null);
        Step(() => host.MoveTo(0, 0), null);
        // Neither the focus nor the hovering has outlived the time in which the group was away.
        Step(() => group.Active = true, ControlState.Normal);

        Assert.Equal(ControlState.Normal, button.Looks[0]);

        void Step(Action happens, ControlState? expected)
        {
            var before = button.Looks.Count;
            happens();
            host.NextFrame();
            // Exactly one new look may come with each step, and none where null is expected, so
            // needless repeats fail as well.
            Assert.Equal(expected is { } look ? [look] : [], button.Looks[before..]);
        }
    }

    [Fact]
    public void A_click_reaches_all_listeners_in_order_but_none_while_the_button_is_disabled()
    {
        var heard = "";
        var button = Show(new Clickable(() => heard += "a"));
        button.Clicked += () => heard += "b";

        host.Tap(button);
        button.Interactable = false;
        host.Tap(button);
        button.Click();

        // The first tap adds both letters in the order in which the listeners were added. Neither
        // a tap nor a direct call of Click gets through once the button is disabled.
        Assert.Equal("ab", heard);
    }

    [Fact]
    public void A_stepper_that_is_held_repeats_and_its_release_adds_nothing()
    {
        var clicks = 0;
        var plus = Show(new Clickable(() => clicks++) { Repeats = true });

        host.Tap(plus);
        Assert.Equal(1, clicks);

        host.Press(333, 187);
        host.Run(0.6f);
        host.Release(333, 187);
        // Time goes on after the release to show that the repeating has stopped.
        host.Run(0.5f);
        // One click is from the tap, so holding for 0.6 s adds two to four.
        Assert.InRange(clicks, 3, 5);
    }

    [Fact]
    public void A_press_does_not_outlive_the_moment_in_which_its_button_was_away()
    {
        var clicks = 0;
        var button = Show(new Clickable(() => clicks++));

        host.Press(333, 187);
        button.Active = false;
        // No frame passes in between, so the press has to be dropped at the switch itself and not
        // at the next frame.
        button.Active = true;
        host.Release(333, 187);

        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Of_the_tabs_in_a_group_one_is_on_and_shows_its_page()
    {
        var tabs = new ToggleGroup();
        var pages = new[] { new Widget(), new Widget(), new Widget() };
        var heads = pages
            .Select((page, index) => new Toggle { Group = tabs, Page = page, IsOn = index == 1, Size = new(20, 20) })
            .ToArray();
        var chosen = new List<int>();
        tabs.Changed += chosen.Add;
        host.Show(new Canvas { Children = [new Row { Children = heads }, .. pages] });

        host.Tap(heads[2]);
        host.Tap(heads[2]);
        Assert.Equal([false, false, true], pages.Select(page => page.Active));

        tabs.SetQuietly(0);
        Assert.Equal([true, false, false], pages.Select(page => page.Active));
        // The second tap on the same tab changes nothing and isn't told, and neither is the quiet
        // change, though that one does turn the pages.
        Assert.Equal([2], chosen);
    }

    [Fact]
    public void A_gauge_never_shows_more_than_its_maximum_whichever_is_set_first()
    {
        var gauge = new Gauge { Value = 150, Max = 100 };
        // The limit applies to the part and not to the value: 150 is kept, so a maximum of 200
        // later gives 150 / 200 = 0.75.
        Assert.Equal(1, gauge.Part);

        gauge.Max = 200;
        Assert.Equal(0.75f, gauge.Part);
    }

    [Fact]
    public void Arrow_keys_go_round_the_tabs_that_can_be_chosen()
    {
        var tabs = new ToggleGroup();
        Toggle[] heads =
            [.. Enumerable.Range(0, 3).Select(index => new Toggle { Group = tabs, IsOn = index == 0, Size = new(20, 20) })];
        heads[1].Interactable = false;
        Show(new Row { Children = heads });

        host.Stage.Input.SetFocus(heads[0]);
        // From 0 the right key skips the disabled 1 and reaches 2, then goes round to 0, and the
        // left key goes round to 2. Select is lazy, so each key is pressed and its result read
        // before the next one.
        Assert.Equal([2, 0, 2], new[] { Key.Right, Key.Right, Key.Left }.Select(key => After(key, () => tabs.Index)));

        int After(Key key, Func<int> read)
        {
            host.PressKey(key);
            return read();
        }
    }

    private T Show<T>(T shown) where T : Widget
    {
        // A widget without a size would offer nothing to hit.
        if (shown.Size == Vector2.Zero)
            shown.Size = new(50, 50);
        host.Show(new Canvas { Children = [shown] });
        return shown;
    }

    private sealed class Shown : Clickable
    {
        public Shown() => Size = new(20, 20);

        /// <summary>
        /// Initialisers run before the base constructor, so the list exists even if a look is shown
        /// that early.
        /// </summary>
        public List<ControlState> Looks { get; } = [];

        protected override void ShowState(ControlState state) => Looks.Add(state);
    }
}
