namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>
/// The content of a screen that is a painted place rather than a panel. It has the size of the display, so
/// <see cref="Places.At"/> places things in display units.
/// </summary>
public sealed class Room : Widget
{
    /// <param name="things">From back to front. Title and close button are in front of them all.</param>
    public Room(Phrase title, Action close, IReadOnlyList<SceneObject> things)
    {
        Size = new Vector2(DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh);
        Children = things;
        Ribbon = Add(new Ribbon(title) { MinWidth = 150, MaxWidth = 340 }.At(333.5f, 341));
        CloseButton = Add(new RoundButton(Sprites.Icons.Close, close).At(624, 334));
    }

    public Ribbon Ribbon { get; }

    public RoundButton CloseButton { get; }

    /// <summary>A picture drawn in the display's coordinates: its origin is the display's upper left corner.</summary>
    public static Picture Layer(SpriteId sprite) => new Picture(sprite) { StandsOnOrigin = true }.At(0, DeviceScreen.UnitsHigh);
}

public static class Places
{
    /// <summary>Puts the widget's middle at this point, relative to the lower left corner of its parent.</summary>
    public static T At<T>(this T widget, float x, float y) where T : Widget
    {
        widget.Anchor = Anchor.BottomLeft.Astride;
        widget.Position = new Vector2(x, y);
        return widget;
    }
}
