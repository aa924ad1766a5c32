/*
 * Checks where a widget ends up given its anchor, position, margins and parent, using a headless
 * host. Both tests show a canvas first, change the widgets afterwards and read the result with no
 * frame in between, so a layout that waited for the next frame would fail. Corners and pivots are
 * compared by way of ToScreen, which takes in the parent's place as well.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class WidgetTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));

    [Theory]
    [InlineData("in the middle", 85, 45, 30, 10)]
    [InlineData("at the upper right corner, a little inside", 165, 87, 30, 10)]
    [InlineData("over the whole parent, with margins", 1, 4, 196, 94)]
    [InlineData("along the upper edge", 0, 80, 200, 20)]
    [InlineData("over the right half, 10 wider to both sides", 90, 0, 120, 100)]
    [InlineData("with its middle on the lower left corner", -15, -5, 30, 10)]
    public void A_widget_stands(string where, float x, float y, float width, float height)
    {
        var widget = new Widget { Size = new(30, 10) };
        host.Show(new Canvas { Children = [new Widget { Size = new(200, 100), Children = [widget] }] });
        // "in the middle" has no branch and so checks the default anchor: (200 - 30) / 2 = 85 and
        // (100 - 10) / 2 = 45. Y grows upwards, so the upper right corner gives 100 - 10 - 3 = 87.
        switch (where)
        {
            case "at the upper right corner, a little inside":
                widget.Anchor = Anchor.TopRight;
                widget.Position = new(-5, -3);
                break;
            case "over the whole parent, with margins":
                widget.Anchor = Anchor.Fill;
                widget.Margins = new(Left: 1, Top: 2, Right: 3, Bottom: 4);
                break;
            case "along the upper edge":
                widget.Anchor = Anchor.FillTop;
                widget.SizeDelta = new(0, 20);
                break;
            case "over the right half, 10 wider to both sides":
                // The anchors span x from 100 to 200. The extra 20 spreads evenly about the middle
                // pivot, which gives 90 to 210.
                widget.Anchor = new(new(0.5f, 0), Vector2.One, new(0.5f));
                widget.SizeDelta = new(20, 0);
                break;
            case "with its middle on the lower left corner":
                widget.Anchor = Anchor.BottomLeft with { Pivot = new(0.5f) };
                break;
        }

        var corner = widget.Parent!.FromScreen(widget.ToScreen(Vector2.Zero));
        Assert.Equal(new Rect(x, y, width, height), new Rect(corner.X, corner.Y, widget.Width, widget.Height));

        // Writing back the margins just read must move nothing, whichever anchor the case has set.
        widget.Margins = widget.Margins;
        Assert.Equal(corner, widget.Parent!.FromScreen(widget.ToScreen(Vector2.Zero)));
    }

    [Fact]
    public void It_follows_its_parent_at_once_and_turns_about_its_pivot()
    {
        var child = new Widget { Anchor = Anchor.Fill, Margins = new(5, 5, 5, 5) };
        var parent = new Widget { Size = new(100, 100), Children = [child] };
        host.Show(new Canvas { Children = [parent] });
        var pivot = child.ToScreen(new(45, 45));

        parent.Size = new(200, 60);
        child.Rotation = 90;
        child.Scale = new(2);

        Assert.Equal(new Vector2(190, 50), child.Size);
        Assert.Equal(pivot, child.ToScreen(new(95, 25)));
        // Ten units along x become 20 by the scale, and the quarter turn points them along y. On
        // the screen they measure 40, as one canvas unit covers two screen units here.
        Assert.Equal(pivot + new Vector2(0, 40), child.ToScreen(new(105, 25)));
    }
}
