namespace Tarrowind.Engine.Tests.Hosting;

public class DeviceScreenTests
{
    [Fact]
    public void Wider_windows_show_what_lies_beside_the_screen()
    {
        var screen = new DeviceScreen(2);

        var toWindow = screen.FitInto(1534, 750);

        Assert.Equal(new Rect(-100, 0, 1534, 750), screen.Visible);
        Assert.Equal(new Vector2(100, 750), Vector2.Transform(Vector2.Zero, toWindow));
    }
}
