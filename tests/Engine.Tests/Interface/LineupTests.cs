/*
 * Checks how Row and Column size, place and shrink their children, and that sizes and places stay
 * right when something deep inside changes. The tests build a small widget tree, give it to the
 * headless host, change one value and read the result back. Places are compared through PlaceIn,
 * which goes over screen coordinates and so works at any depth. Box stands in for content of a
 * fixed size, Paragraph for content whose height depends on its width. Heights count upwards, so a
 * column's first child has the largest Y.
 */
using System.Globalization;

namespace Tarrowind.Engine.Tests.Interface;

public class LineupTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));

    /// <summary>
    /// A child is written as its preferred width, with "~2" for its flexibility and "/10" for its minimum width; a result as
    /// "start+width".
    /// </summary>
    [Theory]
    [InlineData(100, "20 30", "23+20 47+30")]
    [InlineData(100, "20~1 30", "0+66 70+30")]
    [InlineData(100, "20~1 30~3", "0+31.5 35.5+64.5")]
    [InlineData(40, "20/0 30/10", "0+13 17+23")]
    [InlineData(40, "20 30/0", "0+20 24+16")]
    [InlineData(30, "20 30", "0+20 24+30")]
    public void Room_goes_to_the_flexible_and_a_crowd_shrinks_those_that_can(int room, string children, string expected)
    {
        // Room is what the spacing of 4 leaves. In 100, children of 20 and 30 leave 46, which
        // centres them from 23; flexibilities 1 and 3 split it into 11.5 and 34.5 instead. In 40
        // they are 14 too wide, and minimums 0 and 10 let each give 7. If nothing can shrink, the
        // row starts at 0 and runs over its end.
        var row = host.Show(new Row { Size = new(room, 20), Spacing = 4, Children = [.. children.Split(' ').Select(Child)] });

        Assert.Equal(expected, string.Join(' ', row.Children.Cast<Widget>().Select(Place)));

        static Widget Child(string text)
        {
            // The number behind either mark lands in numbers[1], so a child can carry only one of
            // the two marks.
            var numbers = text.Split('~', '/').Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
            var child = new Box(numbers[0], 10);
            if (text.Contains('~'))
                child.FlexibleWidth = numbers[1];
            if (text.Contains('/'))
                child.MinWidth = numbers[1];
            return child;
        }

        string Place(Widget child) => string.Create(CultureInfo.InvariantCulture, $"{PlaceIn(row, child).X}+{child.Width}");
    }

    [Fact]
    public void A_column_is_as_large_as_its_content_and_runs_downwards()
    {
        Widget wide = new Box(80, 20), narrow = new Box(30, 10), hidden = new Box(500, 500) { Active = false };
        var badge = new Box(9, 9) { Floating = true, Anchor = Anchor.TopRight };
        var column = host.Show(new Column
        {
            Padding = new(Left: 1, Top: 2, Right: 3, Bottom: 4),
            Spacing = 5,
            Align = Align.Left,
            Children = [wide, hidden, narrow, badge],
        });

        // The hidden box adds neither size nor spacing and the floating badge takes no room: 1 +
        // 80 + 3 wide, 2 + 20 + 5 + 10 + 4 high. The badge hangs in the corner itself, at 84 - 9
        // and 41 - 9, past the padding.
        Assert.Equal(new Vector2(84, 41), column.Size);
        Assert.Equal(new Rect(1, 19, 80, 20), PlaceIn(column, wide));
        Assert.Equal(new Rect(1, 4, 30, 10), PlaceIn(column, narrow));
        Assert.Equal(new Rect(75, 32, 9, 9), PlaceIn(column, badge));
    }

    [Fact]
    public void A_text_that_breaks_its_lines_pushes_what_stands_below_it()
    {
        // The area of 1000 is 10 high at width 100 and 20 high at width 50, so with the box below
        // it the page grows from 20 to 30.
        Widget text = new Paragraph(area: 1000), below = new Box(10, 10);
        var page = host.Show(new Column { Width = 100, ExpandWidth = true, Children = [text, below] });
        Assert.Equal(20, page.Height);

        page.Width = 50;

        Assert.Equal((50, 30), (text.Width, page.Height));
        Assert.Equal(new Rect(0, 0, 50, 10), PlaceIn(page, below));
    }

    [Fact]
    public void In_a_crowded_column_only_the_scroll_view_shrinks_even_inside_another_widget()
    {
        var view = new ScrollView { Anchor = Anchor.Fill, Content = new Box(50, 500) };
        Widget title = new Box(50, 20), buttons = new Box(50, 30);
        // The view sits in a plain widget, so the column can learn only through that widget that
        // there is something to shrink. At height 200 the title and buttons keep their 20 and 30,
        // which leaves 150.
        var alert = host.Show(new Column { MinWidth = 80, Children = [title, new Widget { Children = [view] }, buttons] });
        Assert.Equal((550, 500), (alert.Height, view.Height));

        alert.Height = 200;

        Assert.Equal((20, 150, 30), (title.Height, view.Height, buttons.Height));
    }

    [Fact]
    public void Every_wrapper_grows_with_what_is_deep_inside_and_all_is_right_before_the_next_frame()
    {
        var core = new Box(20, 10);
        // The row inside is 12 narrower and 6 lower than the button, so the button needs 20 + 12 =
        // 32, which the minimum raises to 50, by 10 + 6. With a core of 100 it needs 112.
        var button = new Widget
        {
            MinWidth = 50,
            Children = [new Row { Anchor = Anchor.Fill, SizeDelta = new(-12, -6), Children = [core] }],
        };
        Widget last = new Box(5, 5);
        var row = host.Show(new Row { Children = [button, last] });
        Assert.Equal(new Vector2(50, 16), button.Size);

        core.Width = 100;

        // Sizes and places are read before any frame has run, so they must be brought up to date
        // on reading; the World matrix is compared only after the next frame.
        Assert.Equal(new Vector2(112, 16), button.Size);
        Assert.Equal(112, PlaceIn(row, last).X);
        host.NextFrame();
        Assert.Equal(last.ToScreen(Vector2.Zero), Vector2.Transform(Vector2.Zero, last.World));
    }

    [Fact]
    public void What_appears_or_changes_is_at_its_place_in_the_picture_of_the_same_frame()
    {
        var boxes = Enumerable.Range(0, 3).Select(_ => new Box(10, 10)).ToArray();
        var inner = new Column { Children = boxes };
        var canvas = host.Show(new Canvas { Children = [new Row { Children = [new Box(30, 30), inner] }] });
        AssertPlaced();

        boxes[1].Active = false;
        host.NextFrame();
        AssertPlaced();

        boxes[2].Height = 40;
        boxes[1].Active = true;
        host.NextFrame();
        AssertPlaced();

        inner.Parent!.Add(new Box(7, 7));
        host.NextFrame();
        AssertPlaced();

        void AssertPlaced()
        {
            // A point off the origin is used because Vector2.Zero would reveal a wrong translation
            // only, not a wrong scale or rotation.
            foreach (var widget in canvas.All<Widget>())
                Assert.Equal(widget.ToScreen(Vector2.One), Vector2.Transform(Vector2.One, widget.World));
        }
    }

    [Fact]
    public void A_frame_in_which_texts_change_their_width_allocates_nothing()
    {
        // The whole tree is built outside the measured action, so that just the width changes, the
        // layout and the frames count.
        var cells = Enumerable.Range(0, 200).Select(_ => new Box(10, 10)).ToArray();
        var rows = cells.Chunk(10).Select(line => new Row { Children = line });
        host.Show(new Canvas { Children = [new Column { Children = [.. rows] }] });

        Assert.Equal(0, Heap.LeftBy(() =>
        {
            for (var frame = 0; frame < 10; frame++)
            {
                foreach (var cell in cells)
                    cell.Width = 10 + frame;
                host.NextFrame();
            }
        }));
    }

    /// <summary>
    /// Gives the child's lower left corner in the parent's coordinates, with the child's own size.
    /// The way over the screen leaves small float errors, and rounding to three decimals lets
    /// callers compare exactly.
    /// </summary>
    private static Rect PlaceIn(Widget parent, Widget child)
    {
        var corner = parent.FromScreen(child.ToScreen(Vector2.Zero));
        return new Rect(MathF.Round(corner.X, 3), MathF.Round(corner.Y, 3), child.Width, child.Height);
    }

    private sealed class Box : Widget
    {
        public Box(float width, float height) => Size = new(width, height);
    }

    /// <summary>Text that covers the same area wherever its lines break.</summary>
    private sealed class Paragraph(float area) : Widget
    {
        protected override float MeasureWidth() => area;

        protected override float MeasureHeight(float width) => area / width;

        /// <summary>
        /// A least width of 0 lets a column make the text narrower than its preferred width, which
        /// is the whole area on a single line.
        /// </summary>
        protected override float MeasureLeastWidth() => 0;
    }
}
