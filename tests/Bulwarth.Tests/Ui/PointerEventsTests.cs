/*
 * Drives a PointerEvents component attached to a Clickable through simulated taps, drags, keys and
 * changes of focus. The constructor subscribes to down, up and click and records them in order in
 * heard, while the Clickable's own action counts in clicks, so the two can be told apart. Tests
 * about drags or focus add their own subscriptions before they act.
 */
using R3;
using Tarrowind.Bulwarth.UI.Events;

namespace Tarrowind.Bulwarth.Tests.Ui;

public class PointerEventsTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));
    private readonly PointerEvents events = new();
    private readonly List<string> heard = [];
    private int clicks;

    public PointerEventsTests()
    {
        host.Show(new Canvas
        {
            Children =
            [
                new Clickable(() => clicks++)
                {
                    // The widget is 100 wide, but only points left of x 50 hit it: a tap at 20
                    // lands, one at 80 misses.
                    Anchor = Anchor.BottomLeft, Size = new Vector2(100), HitShape = point => point.X < 50, Components = [events],
                },
            ],
        });
        events.onDown.Subscribe(_ => heard.Add("down"));
        events.onUp.Subscribe(_ => heard.Add("up"));
        events.onClick.Subscribe(_ => heard.Add("click"));
    }

    [Fact]
    public void Clicks_are_reported_only_within_the_shape_and_not_while_disabled()
    {
        host.Tap(20, 50);
        host.Tap(80, 50);
        Assert.Equal(["down", "up", "click"], heard);

        events.DisableOn = true;
        host.Tap(20, 50);
        // The disabled component adds nothing to the three words of the first tap, while the
        // widget still runs its action, so clicks goes from 1 to 2.
        Assert.Equal((3, 2), (heard.Count, clicks));
    }

    [Fact]
    public void Drags_are_reported_once_somebody_subscribes_to_them()
    {
        events.Drag.onBeginDrag.Subscribe(_ => heard.Add("begin"));
        events.Drag.onEndDrag.Subscribe(_ => heard.Add("end"));

        host.Drag(new Vector2(20, 50), new Vector2(40, 80));

        Assert.Equal(["down", "begin", "end"], heard.Where(word => word is not ("up" or "click")));
    }

    [Fact]
    public void The_focus_is_reported_takes_no_keys_and_ends_with_a_tap_elsewhere()
    {
        events.onSelect.Subscribe(_ => heard.Add("select"));
        events.onDeselect.Subscribe(_ => heard.Add("deselect"));

        host.Stage.Input.SetFocus(events);
        host.PressKey(Key.Enter);
        host.Type("a");
        host.Tap(300, 300);

        // Taps and clicks on the widget would be in this list too, so Enter pressed nothing and
        // the tap at 300, 300 missed it.
        Assert.Equal(["select", "deselect"], heard);
    }

    [Fact]
    public void The_focus_of_the_widget_is_reported_and_ends_when_the_widget_is_hidden()
    {
        events.onSelect.Subscribe(_ => heard.Add("select"));
        events.onDeselect.Subscribe(_ => heard.Add("deselect"));

        host.Stage.Input.SetFocus((Clickable)events.Object);
        events.Object.Active = false;

        Assert.Equal(["select", "deselect"], heard);
    }
}
