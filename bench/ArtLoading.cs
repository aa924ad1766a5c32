/*
 * Times how long the SVG pictures under the library's art folder take to read, and then to draw,
 * at the smallest and the largest screen step. A sprite's name is its path within that folder,
 * without extension and with forward slashes. Each step begins with a new Library, and one canvas
 * then shows the whole set at once.
 */
using System.Diagnostics;
using Tarrowind.Engine.Interface;

namespace Tarrowind.Bench;

/// <summary>Reads and draws all pictures of the game.</summary>
internal static class ArtLoading
{
    public static void Measure(Table table)
    {
        var folder = Path.Combine(Library.Folder, "art");
        var sprites = Directory.GetFiles(folder, "*.svg", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'))
            .Select(name => new SpriteId(name)).ToArray();
        foreach (var step in new[] { DeviceScreen.SmallestStep, DeviceScreen.LargestStep })
        {
            var watch = Stopwatch.StartNew();
            var library = new Library(Library.Folder, step);
            foreach (var sprite in sprites)
                library.Art.Find(sprite);
            var read = watch.ElapsedMilliseconds;

            var host = new HeadlessHost(library);
            host.Show(new Canvas { Children = [.. sprites.Select(sprite => new Picture(sprite))] });
            host.Picture().Dispose();
            host.Close();
            table.Add($"{sprites.Length} drawings at x{step}, read", $"{read} ms");
            // The watch has kept running since before the reading, so this time includes it.
            table.Add("  and drawn", $"{watch.ElapsedMilliseconds} ms");
        }
    }
}
