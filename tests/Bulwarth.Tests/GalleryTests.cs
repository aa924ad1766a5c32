using Tarrowind.Engine.Hosting;
using Tarrowind.Gallery;

namespace Tarrowind.Bulwarth.Tests;

public class GalleryTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    public static TheoryData<string> Names => [.. Scenes.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_scene_of_the_gallery_plays_its_steps(string name) => Scenes.Make(name).Play(new HeadlessHost(library));
}
