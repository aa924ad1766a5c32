/*
 * Checks that a Pager component brings a ScrollView to rest at whole pages after drags, flicks,
 * wheel turns and touches. The constructor builds a view 200 wide over content 1000 wide, which
 * makes pages 0 to 4 at offsets of -200 each, and starts at page 2. Tests that need other settings
 * destroy the shared pager or build a second view. The list told collects the pages that the
 * shared pager announces.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class PagerTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly Pager pager = new();
    private readonly List<int> told = [];
    private readonly ScrollView view;

    public PagerTests()
    {
        view = new ScrollView
        {
            Anchor = Anchor.BottomLeft,
            Size = new(200, 100),
            Horizontal = true,
            Vertical = false,
            Content = new Widget { Width = 1000 },
            Components = [pager],
        };
        pager.Changed += told.Add;
        host.Show(new Canvas { Children = [view] });
        // Page 2 leaves room to turn both ways. This move is announced too, so the list is emptied
        // before a test begins.
        pager.GoTo(2, smoothly: false);
        told.Clear();
    }

    /// <summary>
    /// Half a page is 100, so slowly dragging 110 turns it and 80 does not. A way of 40 is enough
    /// when it takes just 0.1 seconds.
    /// </summary>
    [Theory]
    [InlineData("a slow drag over more than half a page", -110, 0.9f, 3)]
    [InlineData("a slow drag over less than half a page", -80, 0.9f, 2)]
    [InlineData("a flick", -40, 0.1f, 3)]
    [InlineData("a flick back", 40, 0.1f, 1)]
    public void The_view_rests_at_a_page_after(string movement, float way, float seconds, int page)
    {
        Assert.NotEmpty(movement);

        host.Drag(new(100, 50), new(100 + way, 50), seconds);
        host.Run(1);

        Assert.Equal((page, page * -200), (pager.Page, view.Offset.X));
        // Returning to the page that was already in front is not a change and must not be
        // announced.
        Assert.Equal(page == 2 ? [] : [page], told);
    }

    [Fact]
    public void A_strip_that_runs_on_returns_to_its_locked_page_from_the_very_end()
    {
        // The old pager goes first, so that two of them do not pull at the same view.
        pager.Destroy();
        var strip = new Pager(200) { RunsOn = true };
        view.AddComponent(strip);
        strip.LockOnIndex(1, force: true);

        // A fast drag of 180 drives the strip towards its far end, and the lock still has to bring
        // it back to page 1.
        host.Drag(new(190, 50), new(10, 50), 0.05f);
        host.Run(3);

        Assert.Equal((1, -200), (strip.Page, view.Offset.X));
    }

    [Fact]
    public void A_locked_page_stays_in_front_until_it_is_unlocked()
    {
        pager.LockOnIndex(3, force: false);
        host.Run(1);
        host.Drag(new(100, 50), new(20, 50), 0.1f);
        host.Run(1);
        Assert.Equal((3, -600), (pager.Page, view.Offset.X));

        pager.Unlock();
        host.Drag(new(100, 50), new(20, 50), 0.1f);
        host.Run(1);
        Assert.Equal((4, -800), (pager.Page, view.Offset.X));
    }

    [Theory]
    [InlineData(-40, 3)]
    [InlineData(40, 1)]
    [InlineData(-20, 2)]
    public void With_a_least_distance_a_slow_drag_beyond_it_turns_a_page(float way, int page)
    {
        pager.Destroy();
        // The least distance of 30 takes the place of half a page, so a slow 40 now turns the page
        // and 20 does not.
        var calendar = new Pager { MinDistanceToNextItem = 30, IndexOffset = 1 };
        var ends = new List<int>();
        view.AddComponent(calendar);
        calendar.GoTo(2, smoothly: false);
        calendar.OnEndMove += ends.Add;

        host.Drag(new(100, 50), new(100 + way, 50), 0.9f);
        host.Run(1);

        Assert.Equal(page, calendar.Page);
        // OnEndMove adds the index offset of 1 and is raised even if the page stays: after a way
        // of -20 it reports 3 for page 2.
        Assert.Equal([page + 1], ends);
    }

    [Theory]
    [InlineData("flick", 8, 20)]
    [InlineData("hard flick", 29, 29)]
    [InlineData("slow wheel", 5, 5)]
    [InlineData("spun wheel", 14, 14)]
    public void A_pager_that_runs_on_goes_far_and_rests_at_a_page(string movement, int least, int most)
    {
        // The content holds 1360 / 40 = 34 pages and the view shows five at once, so the last page
        // that can be in front is 29, where the hard flick ends.
        var strip = new Pager(40) { RunsOn = true };
        var flags = view.Parent!.Add(new ScrollView
        {
            Anchor = Anchor.BottomLeft, Size = new(200, 100), Horizontal = true, Vertical = false,
            Content = new Widget { Width = 1360 }, Components = [strip],
        });
        host.NextFrame();

        if (movement.EndsWith("flick"))
            host.Drag(new(190, 50), new(movement == "flick" ? 100 : 10, 50), movement == "flick" ? 0.1f : 0.05f);
        for (var notch = 0; notch < 5 && movement.EndsWith("wheel"); notch++)
        {
            host.Stage.Input.Wheel(new(100, 100), new(0, -1));
            // Waiting 0.2 seconds between notches turns one page each, while notches 0.03 seconds
            // apart add up to a longer run.
            host.Run(movement == "slow wheel" ? 0.2f : 0.03f);
        }

        host.Run(3);

        Assert.InRange(strip.Page, least, most);
        Assert.Equal(strip.Page * -40, flags.Offset.X);
    }

    [Fact]
    public void The_wheel_turns_one_page_a_notch_and_stops_at_the_last_one()
    {
        for (var notch = 0; notch < 4; notch++)
        {
            // Two half notches must count as a single one. From page 2 the first two rounds reach
            // 3 and 4, and the other two change and announce nothing.
            host.Stage.Input.Wheel(new(100, 100), new(0, -0.5f));
            host.Stage.Input.Wheel(new(100, 100), new(0, -0.5f));
            host.Run(0.5f);
        }

        Assert.Equal([3, 4], told);
        Assert.Equal(-800, view.Offset.X);
    }

    [Theory]
    [InlineData(0.9f)]
    [InlineData(0.1f)]
    public void What_is_left_over_at_the_end_is_a_page_as_well(float seconds)
    {
        // Pages of 350 start at 0, -350 and -700, but the content ends at -800. The remaining 100
        // must count as page 3.
        view.AddComponent(new Pager(350));
        pager.Destroy();
        view.Offset = new Vector2(-700, 0);

        host.Drag(new(150, 50), new(70, 50), seconds);
        host.Run(1);

        Assert.Equal((3, -800), (view.Get<Pager>()!.Page, view.Offset.X));
    }

    [Fact]
    public void A_touch_in_mid_turn_does_not_leave_it_between_two_pages()
    {
        pager.GoTo(3);
        host.Run(0.05f);
        host.Press(100, 50);
        host.Run(0.2f);
        // Proves that the touch did hold the view between two pages, without which the check after
        // the release would mean nothing.
        Assert.NotEqual(0, view.Offset.X % 200);

        host.Release(100, 50);
        host.Run(0.5f);
        Assert.Equal(0, view.Offset.X % 200);
    }
}
