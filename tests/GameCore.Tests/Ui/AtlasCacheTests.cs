/*
 * Checks that a cache whose art folder could not be read reports the failure and succeeds when
 * Initialize is called again after the folder is mended. Each test builds a library over its own
 * temporary folder, lets the cache fail, writes a good drawing and tries once more. The size of
 * the picture, 40 by 9, then proves that the new file is in use.
 */
using Tarrowind.GameCore.Scaling;
using Tarrowind.Vavodazev;

namespace Tarrowind.GameCore.Tests.Ui;

public class AtlasCacheTests
{
    /// <summary>
    /// The size comes from the viewBox and is odd enough not to be mistaken for that of a
    /// substitute picture.
    /// </summary>
    private static readonly byte[] drawing =
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 40 9'><path d='M0 0H40V9H0Z'/></svg>"u8.ToArray();

    [Fact]
    public void A_folder_that_cannot_be_read_is_named_and_shown_once_it_can()
    {
        var content = DataFolder.Temporary();
        // This is cut off in the middle of a tag, so it cannot be parsed.
        content.Write("art/map/road.svg", "<svg"u8);
        var host = new HeadlessHost(new Library(content.Path, DeviceScreen.SmallestStep));
        var road = new Picture(new SpriteId("map/road"));
        host.Show(new Canvas { Children = [road] });
        var cache = new GameCache(host.Stage.Root, "map");
        // The second round shows that a failed try does not count as done: it fails again and
        // names the folder again.
        for (var tries = 0; tries < 2; tries++)
        {
            host.Await(cache.Initialize());
            Assert.Equal(CacheState.InitializeFailed, cache.State);
            Assert.Contains("map", cache.ErrorMessage);
        }

        content.Write("art/map/road.svg", drawing);
        host.Await(cache.Initialize());
        // The picture is drawn for its effect on the road widget and is itself not needed.
        host.Picture().Dispose();

        Assert.Equal((CacheState.Initialized, new Vector2(40, 9)), (cache.State, road.Image!.Size));
    }

    [Fact]
    public void A_folder_that_comes_late_is_found_by_the_next_try()
    {
        var content = DataFolder.Temporary();
        var host = new HeadlessHost(new Library(content.Path, DeviceScreen.SmallestStep));
        var art = host.Stage.Library.Art;
        var road = new SpriteId("map/road");
        var cache = new GameCache(host.Stage.Root, "map");
        host.Await(cache.Initialize());
        Assert.Equal(CacheState.InitializeFailed, cache.State);
        // Find returns a picture even for a missing file, so the size tells whether it is the real
        // one.
        Assert.NotEqual(new Vector2(40, 9), art.Find(road)!.Size);

        content.Write("art/map/road.svg", drawing);
        host.Await(cache.Initialize());

        Assert.Equal((CacheState.Initialized, new Vector2(40, 9)), (cache.State, art.Find(road)!.Size));
    }

    [Fact]
    public void A_folder_that_was_read_ahead_in_vain_is_shown_once_it_can_be_read()
    {
        var content = DataFolder.Temporary();
        content.Write("art/map/road.svg", "<svg"u8);
        var library = new Library(content.Path, DeviceScreen.SmallestStep, first: "map");
        var host = new HeadlessHost(library);
        // No frames run during this wait, so the library reads ahead without the host's help. The
        // failure must have been found before the cache is created, or the test would not cover
        // reading ahead.
        Assert.True(SpinWait.SpinUntil(() => library.Problems.Found.Count > 0, TimeSpan.FromSeconds(30)));
        var cache = new GameCache(host.Stage.Root, "map");
        host.Await(cache.Initialize());
        Assert.Equal(CacheState.InitializeFailed, cache.State);

        content.Write("art/map/road.svg", drawing);
        host.Await(cache.Initialize());
        host.Picture().Dispose();

        var road = library.Art.Find(new SpriteId("map/road"))!;
        Assert.Equal((CacheState.Initialized, new Vector2(40, 9)), (cache.State, road.Size));
    }
}
