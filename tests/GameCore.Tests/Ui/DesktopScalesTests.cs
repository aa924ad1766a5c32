/*
 * Checks which picture scale the desktop selector picks for a window size and an amount of memory.
 */
using Tarrowind.Vavodazev.Scaling;

namespace Tarrowind.GameCore.Tests.Ui;

public class DesktopScalesTests
{
    /// <summary>
    /// Rows pair up around limits: at 3840 by 2160, 4097 megabytes give x5 but 4096 only x3.
    /// </summary>
    [Theory]
    [InlineData(960, 540, 16_000, Scale.x2)]
    [InlineData(1334, 750, 16_000, Scale.x2)]
    [InlineData(1335, 751, 16_000, Scale.x3)]
    [InlineData(1920, 1080, 4096, Scale.x3)]
    [InlineData(3840, 2160, 4097, Scale.x5)]
    [InlineData(3840, 2160, 4096, Scale.x3)]
    [InlineData(1000, 4000, 16_000, Scale.x2)]
    public void Pictures_are_as_fine_as_the_window_if_there_is_memory_for_it(int width, int height, int megabytes, Scale scale) =>
        Assert.Equal(scale, DesktopScales.Selector.DetectScale(
            new Device { Id = "", MemoryMegabytes = megabytes }, new Vector2(width, height)));
}
