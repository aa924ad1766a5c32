using Tarrowind.Engine.Hosting;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>The clan screens' common frame, and positions measured from the upper left corner.</summary>
public static class ClanLayout
{
    private const float FrameLeft = 14, FrameTop = 20, FrameWidth = 639, FrameHeight = 348;

    /// <summary>Places the widget in a rectangle measured from its parent's upper left corner, y down.</summary>
    public static T FromTop<T>(this T widget, float x, float y, float width, float height) where T : Widget
    {
        widget.Floating = true;
        widget.Anchor = Anchor.TopLeft.Astride;
        widget.Size = new Vector2(width, height);
        widget.Position = new Vector2(x + width / 2, -y - height / 2);
        return widget;
    }

    /// <summary>Adds the children from back to front.</summary>
    public static void AddAll(this Widget parent, ReadOnlySpan<Widget> children)
    {
        foreach (var child in children)
            parent.Add(child);
    }

    /// <summary>Positions the frame, and adds a widget for the screen's content.</summary>
    /// <returns>The widget for the content: as large as the display, and behind the frame's ribbon and buttons.</returns>
    internal static Widget AddBody(Panel frame)
    {
        frame.Size = new Vector2(FrameWidth, FrameHeight);
        frame.Position = new Vector2(0, (DeviceScreen.UnitsHigh - FrameHeight) / 2 - FrameTop);
        var body = frame.Add(new Widget().FromTop(-FrameLeft, -FrameTop, DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh));
        body.SiblingIndex = 0;
        return body;
    }
}
