/*
 * Plays the gallery's scenes on a headless host, both directly and through the frame that switches
 * between them with the arrow keys.
 */
namespace Tarrowind.Bulwarth.Tests;

public class GalleryTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    public static TheoryData<string> Names => [.. Gallery.Scenes.All];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_scene_of_the_gallery_plays_its_steps_and_can_be_drawn_after_each(string name)
    {
        var host = new HeadlessHost(library, size: (667, 375));
        // The callback runs after each step and draws the picture merely to see that drawing
        // works, so it is disposed of at once.
        Gallery.Scenes.All.Find(name)().Play(host, _ => host.Picture().Dispose());
        host.NextFrame();
    }

    [Theory]
    [InlineData("store")]
    [InlineData("clan-registration")]
    public void A_scene_begins_afresh_each_time_that_it_is_chosen(string name)
    {
        var host = new HeadlessHost(library);
        var gallery = host.Show(new Gallery.GalleryFrame(Gallery.Scenes.All.IndexOf(name)));
        gallery.Shown.PlaySteps(host);

        // Going down and up again leaves the scene and returns to it. Its steps were already
        // played, so playing them again succeeds only from a fresh start.
        host.PressKey(Key.Down);
        host.PressKey(Key.Up);

        Assert.Equal(name, gallery.Shown.Name);
        gallery.Shown.PlaySteps(host);
    }

    [Fact]
    public void Arrow_keys_walk_through_all_scenes()
    {
        var host = new HeadlessHost(library);
        var gallery = host.Show(new Gallery.GalleryFrame(0));
        // Down is pressed once more after the last scene, which must merely not throw.
        foreach (var name in Gallery.Scenes.All)
        {
            Assert.Equal(name, gallery.Shown.Name);
            host.PressKey(Key.Down);
        }
    }
}
