using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;

namespace Tarrowind.Gallery.World;

/// <summary>Pictures of the world put together as the game does it.</summary>
public abstract class WorldScene : GalleryScene
{
    /// <summary>By its drawing's origin.</summary>
    protected Picture Put(SpriteId sprite, float x, float y, float scale = 1, bool mirrored = false) => Show(new Picture(sprite)
    {
        StandsOnOrigin = true,
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(x, y),
        Scale = new Vector2(scale),
        Mirrored = mirrored,
    });

    /// <summary>A layer of scenery: its drawing begins in the upper left corner of the screen.</summary>
    protected Picture Lay(SpriteId sprite) => Put(sprite, 0, DeviceScreen.UnitsHigh);

    /// <summary>A narrow strip over the whole width.</summary>
    protected void Stretch(SpriteId sprite, float height) => Show(new Picture(sprite)
    {
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(-80, DeviceScreen.UnitsHigh - height),
        Size = new Vector2(830, height),
    });

    protected void Fly(SpriteId flag, float x, float y, float scale = 1) =>
        Show(new Cloth(flag) { Position = new Vector2(x, y), Scale = new Vector2(scale) });
}
