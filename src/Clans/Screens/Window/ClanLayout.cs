using Tarrowind.Engine.Hosting;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>All screens of the clans have the same frame, and are laid out from the display's upper left corner.</summary>
public static class ClanLayout
{
    private const float FrameLeft = 14, FrameTop = 20, FrameWidth = 639, FrameHeight = 348;

    /// <summary>Gives the widget this rectangle, counted from the upper left corner of its parent with y downwards.</summary>
    public static T FromTop<T>(this T widget, float x, float y, float width, float height) where T : Widget
    {
        (widget.Floating, widget.Anchor) = (true, Anchor.TopLeft.Astride);
        (widget.Size, widget.Position) = (new Vector2(width, height), new Vector2(x + width / 2, -y - height / 2));
        return widget;
    }

    /// <summary>From back to front.</summary>
    public static void AddAll(this Widget parent, ReadOnlySpan<Widget> children)
    {
        foreach (var child in children)
            parent.Add(child);
    }

    /// <summary>Puts the frame into its place.</summary>
    /// <returns>As large as the display. It lies on the paper, under the ribbon and the buttons of the frame.</returns>
    internal static Widget AddBody(Panel frame)
    {
        frame.Size = new Vector2(FrameWidth, FrameHeight);
        frame.Position = new Vector2(0, (DeviceScreen.UnitsHigh - FrameHeight) / 2 - FrameTop);
        var body = frame.Add(new Widget().FromTop(-FrameLeft, -FrameTop, DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh));
        body.SiblingIndex = 0;
        return body;
    }
}
