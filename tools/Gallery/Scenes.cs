using Tarrowind.Engine.Hosting;
using Tarrowind.Gallery.Hosting;
using Tarrowind.Gallery.Text;

namespace Tarrowind.Gallery;

/// <summary>All that the gallery shows, in the order of its menu.</summary>
public static class Scenes
{
    public static readonly SceneList<GalleryScene> All = new()
    {
        { "pointers", () => new PointersScene() },
        { "text", () => new TextScene() },
        { "figures", () => new FiguresScene() },
    };
}
