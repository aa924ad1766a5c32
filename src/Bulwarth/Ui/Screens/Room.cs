namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>
/// The content of a screen that is a painted place rather than a panel. It is as large as the display, so that things are put
/// into it with <see cref="Places.At"/> in the display's own units.
/// </summary>
public sealed class Room : Widget
{
    /// <param name="things">From back to front. Title and close button lie over them all.</param>
    public Room(Phrase title, Action close, IReadOnlyList<SceneObject> things)
    {
        Size = new Vector2(DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh);
        Children = things;
        Ribbon = Add(new Ribbon(title) { MinWidth = 150, MaxWidth = 340 }.At(333.5f, 341));
        CloseButton = Add(new RoundButton(Sprites.Icons.Close, close).At(624, 334));
    }

    public Ribbon Ribbon { get; }

    public RoundButton CloseButton { get; }

    /// <summary>A picture that was drawn in its place: its origin is the upper left corner of the display.</summary>
    public static Picture Layer(SpriteId sprite) => new Picture(sprite) { StandsOnOrigin = true }.At(0, DeviceScreen.UnitsHigh);
}

public static class Places
{
    /// <summary>Puts the widget's middle so far from the lower left corner of its parent.</summary>
    public static T At<T>(this T widget, float x, float y) where T : Widget
    {
        (widget.Anchor, widget.Position) = (Anchor.BottomLeft.Astride, new Vector2(x, y));
        return widget;
    }
}
