namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>The building blocks of painted landscapes.</summary>
internal static class Props
{
    /// <summary>A picture, placed by its drawing's origin.</summary>
    public static Picture Put(
        SpriteId sprite, float x, float y, float scale = 1, bool mirrored = false, Component? habit = null) =>
        new(sprite)
        {
            StandsOnOrigin = true,
            Position = new Vector2(x, y),
            Scale = new Vector2(scale),
            Mirrored = mirrored,
            Components = habit is null ? [] : [habit],
        };

    /// <summary>Things that belong together, placed by the point on which they stand.</summary>
    public static Widget Group(float x, float y, float scale, params SceneObject[] things) => new()
    {
        Size = Vector2.Zero, Position = new Vector2(x, y), Scale = new Vector2(scale), Children = things,
    };

    /// <summary>A strip that is long enough for very wide windows.</summary>
    public static Picture Stretched(SpriteId sprite, float bottom, float height) => new(sprite)
    {
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(-700, bottom),
        Size = new Vector2(2067, height),
    };

    /// <summary>
    /// A layer whose origin is the upper left corner of the screen, with its mirror image on either side for wide windows.
    /// </summary>
    public static SceneObject[] Across(SpriteId sprite)
    {
        // The mirror images reach slightly under the layer, as its edges are soft.
        const float Left = -80, Right = 750, Seam = 1;
        return
        [
            Put(sprite, Left * 2 + Seam, DeviceScreen.UnitsHigh, mirrored: true),
            Put(sprite, Right * 2 - Seam, DeviceScreen.UnitsHigh, mirrored: true),
            Put(sprite, 0, DeviceScreen.UnitsHigh),
        ];
    }

    public static Picture Cloud(SpriteId sprite, float x, float y, float speed) =>
        new(sprite) { Position = new Vector2(x, y), Components = [new Passing(speed)] };

    public static Picture Bird(float x, float y, float phase) => new(Sprites.City.Scenery.Bird)
    {
        Position = new Vector2(x, y),
        Components = [new Passing(14), new Flapping(phase)],
    };

    public static Cloth Flag(SpriteId sprite, float x, float y, float scale) =>
        new(sprite) { Position = new Vector2(x, y), Scale = new Vector2(scale), Pace = 0.8f + x % 7 * 0.03f };
}
