/*
 * Checks how the game's screen is fitted into windows of other shapes and around notches, by
 * sending its corners through the matrix that FitInto returns.
 */
namespace Tarrowind.Engine.Tests.Hosting;

public class DeviceScreenTests
{
    [Fact]
    public void Wider_windows_show_what_lies_beside_the_screen()
    {
        var screen = new DeviceScreen(2);

        var toWindow = screen.FitInto(1534, 750);

        // At step 2 the screen is 1334 x 750, so 200 of the window's width are left over, 100 on
        // each side.
        Assert.Equal(new Rect(-100, 0, 1534, 750), screen.Visible);
        Assert.Equal(new Vector2(100, 750), Vector2.Transform(Vector2.Zero, toWindow));
    }

    [Theory]
    [InlineData(1334, 750, 80, 0, 0, 0)]
    [InlineData(1334, 750, 0, 60, 30, 10)]
    [InlineData(1000, 900, 0, 200, 0, 0)]
    [InlineData(1780, 750, 0, 0, 80, 0)]
    public void No_notch_covers_any_of_it(int width, int height, float left, float top, float right, float bottom)
    {
        var screen = new DeviceScreen(2) { Notch = new Insets(left, top, right, bottom) };

        var toWindow = screen.FitInto(width, height);

        // The matrix turns y over: the screen's bottom left corner gets the larger y in the
        // window, which is why low.Y is compared with the bottom edge.
        var low = Vector2.Transform(Vector2.Zero, toWindow);
        var high = Vector2.Transform(screen.Size, toWindow);
        Assert.True(low.X >= left && high.X <= width - right, $"{low.X} to {high.X}");
        Assert.True(high.Y >= top && low.Y <= height - bottom, $"{high.Y} to {low.Y}");
        Assert.Equal(width / 2f, (low.X + high.X) / 2, 0.01f);
        var corner = Vector2.Transform(new Vector2(screen.Visible.X, screen.Visible.Top), toWindow);
        Assert.Equal(0, corner.Length(), 0.01f);
    }
}
