using Tarrowind.Engine.Hosting;
using Tarrowind.Gallery.Hosting;

namespace Tarrowind.Gallery;

/// <summary>All that the gallery shows, in the order of its menu.</summary>
public static class Scenes
{
    private static readonly (string Name, Func<GalleryScene> Make)[] all =
    [
        ("pointers", () => new PointersScene()),
    ];

    public static IEnumerable<string> Names => all.Select(scene => scene.Name);

    public static GalleryScene Make(string name)
    {
        var (_, make) = Array.Find(all, scene => scene.Name == name);
        if (make == null)
            throw new SwitchException($"There is no scene {name}, but there are {string.Join(", ", Names)}.");
        var scene = make();
        scene.Name = name;
        return scene;
    }
}
