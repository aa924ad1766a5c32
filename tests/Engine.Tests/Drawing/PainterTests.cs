/*
 * Tests what the painter does with clipping, opacity, tint and light, by drawing white, dark and
 * purple squares of 100 units and reading single pixels. xUnit makes a new instance of the class
 * for each test, so the field gives each one its own folder and canvas, and Dispose deletes the
 * folder afterwards.
 */
using static Tarrowind.Engine.Tests.Drawing.ArtFolder;

namespace Tarrowind.Engine.Tests.Drawing;

public sealed class PainterTests : IDisposable
{
    private readonly ArtFolder art = new(files:
    [
        ("plate", File("viewBox='0 0 100 100'", "<rect width='100' height='100' fill='white'/>")),
        ("ink", File("viewBox='0 0 100 100'", "<rect width='100' height='100' fill='#262626'/>")),
        ("cloth", File("viewBox='0 0 100 100'", "<rect width='100' height='100' fill='#7C5BD0'/>")),
    ]);

    public void Dispose() => art.Dispose();

    [Fact]
    public void Inside_two_windows_only_what_both_show_is_seen()
    {
        // The outer window spans 100 to 200 both ways, the inner one 150 to 250 across and 100 to
        // 160 up. Both show only 150 to 200 by 100 to 160, and the samples lie just inside and
        // outside of that.
        art.Canvas.Add(Window(100, 100, height: 100, Window(50, 0, height: 60, Plate())));
        art.Put(Plate(), 300, 100);

        using var shot = art.Draw();

        Assert.Equal(["white", "white"], [shot.At(151, 101), shot.At(199, 159)]);
        Assert.Equal(["empty", "empty", "empty"], [shot.At(149, 101), shot.At(201, 101), shot.At(151, 161)]);
        // What is drawn after the windows isn't clipped.
        Assert.Equal("white", shot.At(399, 199));
    }

    [Fact]
    public void Opacity_goes_down_the_tree_and_a_tint_only_to_its_picture()
    {
        art.Put(new Picture(new SpriteId("plate")) { Tint = Color.Black }, 100, 100);
        // Half of red over the black plate gives 0x800000. The child is half clear too but stays
        // white, so over that red it gives (255 + 128) / 2 = 0xC0 and 255 / 2 = 0x80.
        var glass = art.Put(new Picture(new SpriteId("plate")) { Tint = Color.Hex(0xFF0000), Alpha = 0.5f }, 100, 100);
        glass.Add(Plate()).Position = new(50, 0);

        using var shot = art.Draw();

        Assert.True(shot.Shows(Color.Hex(0x800000), 110, 110));
        Assert.True(shot.Shows(Color.Hex(0xC08080), 160, 110));
    }

    [Fact]
    public void A_flash_makes_colours_white_and_leaves_outlines_dark()
    {
        art.Put(new Flash("cloth"), 100, 100);
        art.Put(new Flash("ink"), 300, 100);

        using var shot = art.Draw();

        Assert.Equal("white", shot.At(110, 110));
        Assert.True(shot.Shows(Color.Hex(0x262626), 310, 110));
    }

    private static Widget Window(float x, float y, float height, Widget behind) =>
        new() { Clips = true, Anchor = Anchor.BottomLeft, Position = new(x, y), Size = new(100, height), Children = [behind] };

    private static Picture Plate() => new(new SpriteId("plate")) { Anchor = Anchor.BottomLeft };

    private sealed class Flash(string name) : Picture(new SpriteId(name))
    {
        protected override void Draw(Painter painter)
        {
            painter.Light = 1;
            base.Draw(painter);
            // The painter goes on to draw other widgets, so light left at 1 would flash them as
            // well.
            painter.Light = 0;
        }
    }
}
