using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests;

public class GalleryTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    public static TheoryData<string> Names => [.. Gallery.Scenes.All];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_scene_of_the_gallery_plays_its_steps(string name) => Gallery.Scenes.All.Find(name)().Play(new HeadlessHost(library));
}
