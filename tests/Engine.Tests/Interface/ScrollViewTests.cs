/*
 * Checks how a ScrollView moves its content by finger, push, wheel, scroll bar and keyboard focus,
 * and how it behaves at its ends. Show puts the view, 100 by 100, into the lower left corner, so
 * screen positions are also positions in the view. The tests feed input to the host, run frames
 * and read Offset, which grows as the content moves up. Movement after an input needs frames to go
 * on, so most checks follow NextFrame or Run.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class ScrollViewTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));

    [Fact]
    public void Content_follows_the_finger_and_runs_on_until_a_touch_stops_it_without_pressing_anything()
    {
        var clicks = 0;
        var button = new Clickable(() => clicks++) { Anchor = Anchor.Fill };
        var list = Show(new ScrollView { Content = new Widget { Height = 5000, Children = [button] } });

        host.Press(50, 20);
        // The first 10 only turn the touch into a drag and are not made up for: from 30 to 60 the
        // content moves by 30.
        host.MoveTo(50, 30);
        host.NextFrame();
        host.MoveTo(50, 60);
        host.NextFrame();
        Assert.Equal(30, list.Offset.Y, 0.01f);

        host.MoveTo(50, 80);
        host.NextFrame();
        host.Release(50, 80);
        host.Run(0.3f);
        Assert.InRange(list.Offset.Y, 100, 1000);

        // This tap stops the running content and must not press the button under it; the same tap
        // on resting content does.
        host.Tap(50, 50);
        var caught = list.Offset.Y;
        host.Run(0.3f);
        Assert.Equal(caught, list.Offset.Y);
        Assert.Equal(0, clicks);

        host.Tap(50, 50);
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_push_carries_equally_far_at_every_frame_rate(int rate)
    {
        var list = Show(new ScrollView { Content = new Widget { Height = 5000 } });

        list.Velocity = new(0, 1000);
        for (var frame = 0; frame < rate * 5; frame++)
            host.Stage.Frame(1f / rate);

        Assert.Equal(Vector2.Zero, list.Velocity);
        Assert.Equal(499, list.Offset.Y, 1f);
    }

    [Fact]
    public void An_end_gives_way_ever_harder_and_springs_back_at_once()
    {
        var list = Show(new ScrollView { Content = new Widget { Height = 500 } });
        host.Press(50, 90);

        host.MoveTo(50, 84);
        var reached = new List<float>();
        // From 84 the finger goes 10 too far, then twice another 95. The content is already at its
        // end, so each equal pull must move it less than the one before.
        for (var y = 74; y >= -116; y -= 95)
        {
            host.MoveTo(50, y);
            host.NextFrame();
            reached.Add(-list.Offset.Y);
        }

        Assert.InRange(reached[0], 4, 9);
        Assert.True(reached[1] - reached[0] > reached[2] - reached[1], string.Join(' ', reached));
        Assert.InRange(reached[2], 45, 75);

        host.Release(50, -116);
        host.Run(0.4f);
        Assert.Equal(0, list.Offset.Y);
    }

    [Fact]
    public void The_wheel_moves_content_smoothly_and_by_whole_notches()
    {
        var list = Show(new ScrollView { Content = new Widget { Height = 500 } });
        var way = new List<float> { 0 };

        host.Stage.Input.Wheel(new(100, 100), new(0, -1));
        for (var frame = 0; frame < 30; frame++)
        {
            // The second notch comes while the first is still being carried out and must be added
            // to it: a notch is worth 50, so the way ends at exactly 100. No step may go back or
            // jump by more than 16.
            if (frame == 5)
                host.Stage.Input.Wheel(new(100, 100), new(0, -1));
            host.NextFrame();
            way.Add(list.Offset.Y);
        }

        var steps = way.Zip(way.Skip(1), (before, after) => after - before).ToArray();
        Assert.Equal(100, way[^1]);
        Assert.All(steps, step => Assert.InRange(step, 0, 16));
        Assert.InRange(way[12], 60, 100);
    }

    [Theory]
    [InlineData(40, 0, 1)]
    [InlineData(40, 1, 0)]
    [InlineData(400, 0, 0)]
    [InlineData(400, 1, 1)]
    public void Content_begins_at_the_edge_that_it_hangs_on(float height, float edge, float part)
    {
        // An edge of 1 hangs the content on the top, 0 on the bottom. Content of 40 is shorter
        // than the view and 400 is longer, which turns round the Part expected for the same edge.
        var content = new Widget { Anchor = edge == 1 ? Anchor.FillTop : Anchor.FillBottom, Height = height };
        var list = Show(new ScrollView { Content = content });

        host.Drag(new(50, 50), new(50, 70));
        host.Drag(new(50, 50), new(50, 10));
        // Pushes the content away from the edge that it hangs on, so it has to spring back to
        // position 0.
        list.Velocity = new(0, edge == 1 ? -1000 : 1000);
        host.Run(3);

        Assert.Equal(0, content.Position.Y);
        Assert.Equal(part, list.Part.Y);
    }

    [Fact]
    public void A_change_is_told_once_in_its_frame_whoever_moved_the_content_and_corrections_are_not()
    {
        var content = new Widget { Height = 500 };
        var list = Show(new ScrollView { Content = content });
        var told = new List<float>();
        list.Changed += () =>
        {
            told.Add(content.Position.Y);
            // Moves the content from within the event, which must be told once more as 100 and
            // then end, since 100 is not above the limit.
            if (content.Position.Y > 100)
                content.Position = new(0, 100);
        };

        content.Position = new(0, 30);
        content.Position = new(0, 40);
        host.Run(0.1f);
        content.Position = new(0, 300);
        host.Run(0.1f);
        content.Height = 600;
        host.Run(0.1f);

        // The two moves to 30 and 40 fall into one frame and are told as 40. The growth to 600 is
        // not told.
        Assert.Equal([40, 300, 100], told);
    }

    [Fact]
    public void A_switched_off_view_neither_follows_nor_springs_back_and_somebody_may_move_content_under_the_finger()
    {
        var list = Show(new ScrollView { Content = new Widget { Height = 500 } });
        host.Press(50, 50);
        host.MoveTo(50, 60);
        host.MoveTo(50, 70);
        list.Content.Position += new Vector2(0, 200);
        host.MoveTo(50, 75);
        // The drag had moved the content by 10 when 200 was added from outside; the last 5 of the
        // finger must add to that and not undo it.
        Assert.Equal(215, list.Offset.Y, 0.01f);
        host.Release(50, 75);
        list.Stop();

        // An offset of -30 is beyond the end, from where a view that can scroll would spring back.
        list.Offset = new(0, -30);
        list.CanScroll = false;
        host.Drag(new(50, 50), new(50, 90));
        host.Run(0.5f);
        Assert.Equal(-30, list.Offset.Y);
    }

    [Fact]
    public void The_scroll_bar_shows_the_place_in_the_content_and_moves_it()
    {
        var handle = new Widget();
        var bar = new ScrollBar(handle) { Width = 10 };
        var list = Show(new ScrollView { Content = new Widget { Height = 400 }, Children = [bar] });
        host.Run(0.1f);
        // A quarter of the content is in sight, so the handle takes a quarter of the bar, and at
        // the start it sits at the top.
        Assert.Equal((75, 25), (bar.FromScreen(handle.ToScreen(Vector2.Zero)).Y, handle.Height));

        list.Velocity = new(0, -500);
        host.Press(95, 80);
        host.MoveTo(95, 60);
        host.MoveTo(95, 55);
        host.NextFrame();
        host.Release(95, 55);
        // The handle went down by 25, and the content is four times as long as the bar, which
        // gives 100. The push set before the press must not add to it.
        Assert.Equal(100, list.Offset.Y, 0.01f);

        host.MoveTo(300, 300);
        host.Run(2);
        Assert.Equal(0, bar.Alpha);
    }

    [Fact]
    public void The_focus_brings_a_field_into_sight_that_was_scrolled_away()
    {
        var fields = Enumerable.Range(0, 10).Select(_ => new Clickable { Height = 40 }).ToArray();
        var form = Show(new ScrollView { Content = new Column { ExpandWidth = true, Children = fields } });

        // Five presses reach the fifth field, which ends at 5 * 40 = 200 from the top. The view
        // shows 100, so it has to scroll by 100.
        for (var press = 0; press < 5; press++)
        {
            host.PressKey(Key.Tab);
            host.Run(0.5f);
        }

        Assert.Equal(fields[4], host.Stage.Input.Focus);
        Assert.Equal(100, form.Offset.Y);
    }

    /// <summary>
    /// Replaces the anchor and size of the view that is passed in, so a test sets just what it is
    /// about.
    /// </summary>
    private ScrollView Show(ScrollView shown)
    {
        shown.Anchor = Anchor.BottomLeft;
        shown.Size = new(100, 100);
        host.Show(new Canvas { Children = [shown] });
        return shown;
    }
}
