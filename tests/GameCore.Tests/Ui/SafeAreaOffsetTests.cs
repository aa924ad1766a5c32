/*
 * Checks that SafeAreaOffset adds the safe area's insets to a widget's margins on the chosen
 * sides.
 */
using Tarrowind.SafeArea;

namespace Tarrowind.GameCore.Tests.Ui;

public class SafeAreaOffsetTests
{
    [Theory]
    [InlineData(SafeAreaSide.Left | SafeAreaSide.Right | SafeAreaSide.Top | SafeAreaSide.Bottom, 45, 12, 45, 15)]
    [InlineData(SafeAreaSide.Right | SafeAreaSide.Bottom, 5, 2, 45, 15)]
    public void Adds_what_a_notch_takes_to_the_margins(SafeAreaSide sides, float left, float top, float right, float bottom)
    {
        var host = new HeadlessHost(new Library("", DeviceScreen.SmallestStep));
        var screen = host.Stage.Screen;
        // The inset is 80 pixels at the left and none at the right, yet both margins grow by 40
        // units, from 5 to 45. Top and bottom gain 10 each.
        screen.SafeArea = new Rect(80, 20, screen.Width - 80, screen.Height - 40);
        var hud = new Widget
        {
            Anchor = Anchor.Fill, Margins = new Borders(5, 2, 5, 5), Components = [new SafeAreaOffset(sides)],
        };

        host.Show(new Canvas { Children = [hud] });

        Assert.Equal(new Borders(left, top, right, bottom), hud.Margins);
    }
}
