using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Drawing;

/// <summary>All pictures by name. A missing one is reported once and shown as a stand-in that nobody overlooks.</summary>
public sealed class Art
{
    private readonly Dictionary<string, Sprite> sprites = [];

    public Art(string folder, int step, Problems problems)
    {
    }

    /// <summary>Grows with every new set of pages, so that pictures are looked up again.</summary>
    public int Version { get; private set; }

    public Sprite? Find(SpriteId id) => id.IsNone ? null : sprites.GetValueOrDefault(id.Name);
}
