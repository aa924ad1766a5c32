namespace Tarrowind.Engine.Tests.Hosting;

public class DeviceScreenTests
{
    [Theory]
    [InlineData(960, 540, 2)]
    [InlineData(1334, 750, 2)]
    [InlineData(1335, 751, 3)]
    [InlineData(1920, 1080, 3)]
    [InlineData(3840, 2160, 5)]
    [InlineData(1000, 4000, 2)]
    public void Its_step_is_the_smallest_that_is_as_fine_as_the_window(int width, int height, int step) =>
        Assert.Equal(step, DeviceScreen.StepFor(width, height));

    [Fact]
    public void Wider_windows_show_what_lies_beside_the_screen()
    {
        var screen = new DeviceScreen(2);

        var toWindow = screen.FitInto(1534, 750);

        Assert.Equal(new Rect(-100, 0, 1534, 750), screen.Visible);
        Assert.Equal(new Vector2(100, 750), Vector2.Transform(Vector2.Zero, toWindow));
    }
}
