/*
 * Checks how BundlerManager downloads, shares, keeps and unloads bundles, and how
 * BundleConfiguration finds and patches their descriptions. A small server hands out one zip
 * archive, which a test can swap through File or make unavailable through Status. Start creates a
 * new host and manager over the same data folder, so a second call acts as a restart: memory is
 * empty, but downloaded files are still there. A load that succeeds while the server answers 500
 * must therefore have come from those files. Remote describes the server's bundle, and Zip packs
 * the archives.
 */
using System.IO.Compression;
using Tarrowind.Bundler;
using Tarrowind.GameCore.Tests.Frame.Network;
using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Tests.Ui;

public sealed class BundlerManagerTests : IDisposable
{
    private const string Star =
        """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"><rect width="20" height="10"/></svg>""";

    private readonly DataFolder data = DataFolder.Temporary();
    private readonly string shipped = Directory.CreateTempSubdirectory().FullName;
    private readonly SmallServer server = new() { File = Zip(("config.json", "stickers"), ("art/Star.svg", Star)) };

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(shipped, recursive: true);
    }

    [Fact]
    public void One_download_serves_everybody_also_after_a_restart()
    {
        var info = Remote(version: 1);
        var (host, bundler) = Start();
        // Both loads start before either is awaited, so the second has to join the first one's
        // download.
        var first = bundler.LoadAssetBundle(info);
        var second = bundler.LoadAssetBundle(info);
        var bundle = host.Await(first).Value!;
        Assert.Same(bundle, host.Await(second).Value);
        // Names lose their extension but keep their folder, and the lookups below ignore case.
        Assert.Equal(["art/Star", "config"], bundle.GetAllAssetNames().Order());
        Assert.Equal("stickers", bundle.LoadText("Config"));
        Assert.Equal(20, host.Await(bundle.LoadSprite("art/star", host.Stage))!.Size.X);
        // An asset that is not a picture gives null instead of an exception.
        Assert.Null(host.Await(bundle.LoadSprite("config", host.Stage)));

        // Two loads hold the bundle, so it survives one unload and the next load returns the same
        // object. That makes two holders again; the third unload below is one too many and must do
        // no harm.
        bundler.UnloadAssetBundle(bundle);
        Assert.Same(bundle, host.Await(bundler.LoadAssetBundle(info)).Value);
        bundler.UnloadAssetBundle(bundle);
        bundler.UnloadAssetBundle(bundle);
        bundler.UnloadAssetBundle(bundle);
        server.Status = 500;
        // With no holder left the old bundle is gone, so loading must not return the same object.
        Assert.NotSame(bundle, host.Await(bundler.LoadAssetBundle(info)).Value);

        (host, bundler) = Start();
        // The server still answers 500, so version 1 comes from the data folder. Version 2 was
        // never downloaded and fails, and so does version 1 once its kept copy is cleared.
        Assert.True(host.Await(bundler.LoadAssetBundle(Remote(version: 1))).Succeeded);
        Assert.False(host.Await(bundler.LoadAssetBundle(Remote(version: 2))).Succeeded);
        bundler.ClearBundleCache(info);
        Assert.False(host.Await(bundler.LoadAssetBundle(Remote(version: 1))).Succeeded);
    }

    [Fact]
    public void Bundles_marked_for_the_start_are_downloaded_then_even_if_others_fail()
    {
        var (host, bundler) = Start();
        bundler.Configuration = new BundleConfiguration(JSONNode.Parse("""
            [{"id":1,"version":1,"remote_path_android":"http://:"}, {"id":2,"is_local":true,"local_path":"none"}]
            """));
        // A patch replaces descriptions with a known id and adds the others: 2 is replaced, 3 is
        // new, 1 stays, and the entry with id 0 is dropped.
        bundler.Configuration.ApplyPatch(JSONNode.Parse("""
            [{"id":0}, {"id":2,"is_local":true,"local_path":"gone","is_force_cached":true},
              {"id":3,"version":1,"remote_path_android":"/pack.zip","is_force_cached":true}]
            """));
        Assert.Equal([1, 2, 3], bundler.Configuration.AllBundleInfo.Select(static info => info.Id));

        List<string> heard = [];
        bundler.OnCachingStateChanged += caching => heard.Add($"{caching.IsStarted} {caching.Error}");
        // ItemIndex starts at zero. Just bundles 2 and 3 are marked as force cached, so the count
        // is 2.
        bundler.OnCachingItemStatusChanged += item => heard.Add($"{item.ItemIndex + 1} of {bundler.CacheItemCount}");

        var first = bundler.PrepareCache();
        // A second call during the caching returns a finished task at once instead of starting the
        // work again.
        var second = bundler.PrepareCache();
        Assert.True(second.IsCompleted);
        host.Await(first);
        server.Status = 500;

        // The missing folder of bundle 2 makes the whole run end with an error, yet bundle 3 is
        // still processed after it. Distinct is there because a status may be reported more than
        // once.
        Assert.Equal(["True ", "1 of 2", "2 of 2", "False Caching failed"], heard.Distinct());
        // The download was made for id 3, while Remote asks with id 1. The two share path and
        // version, and the kept copy is found all the same.
        Assert.True(host.Await(bundler.LoadAssetBundle(Remote(version: 1))).Succeeded);
    }

    [Fact]
    public void A_bundle_is_found_by_id_and_by_name()
    {
        // Two names differ only in case and one bundle has none. The search ignores case, and the
        // first match wins, so "CATS" gives id 1.
        var bundles = new BundleConfiguration(JSONNode.Parse("""[{"id":1,"name":"Cats"},{"id":2},{"id":3,"name":"cats"}]"""));
        bundles.ApplyPatch(JSONNode.Parse("""[{"id":4,"name":"dogs"}]"""));
        // A patch may be a bare array or an object that holds the array under "data".
        bundles.ApplyPatch(JSONNode.Parse("""{"data":[{"id":6,"name":"owls"}]}"""));

        Assert.True(bundles.TryGetBundle("CATS", out var cats));
        Assert.Equal((1, "dogs", "owls"), (cats.Id, bundles[4].Name, bundles[6].Name));
        Assert.False(bundles.TryGetBundle(5, out _));
        Assert.False(bundles.TryGetBundle("birds", out _));
        // The indexer throws for an unknown id, where TryGetBundle returns false.
        Assert.Throws<KeyNotFoundException>(() => bundles[5]);
    }

    [Fact]
    public void Whoever_holds_a_description_gets_the_bundle_that_a_later_patch_names()
    {
        var (host, bundler) = Start();
        var bundles = new BundleConfiguration(JSONNode.Parse("""[{"id":1,"is_local":true,"local_path":"old"}]"""));
        var held = bundles[1];

        bundles.ApplyPatch(JSONNode.Parse("""{"data":[{"id":1,"version":2,"remote_path_android":"/pack.zip"}]}"""));

        // The manager was never given this configuration, so the patch can reach it only if
        // ApplyPatch changed the held description itself.
        Assert.Equal("stickers", host.Await(bundler.LoadAssetBundle(held)).Value?.LoadText("config"));
    }

    [Fact]
    public void A_kept_bundle_that_was_damaged_is_downloaded_again()
    {
        // Without compression the text stands in the archive byte for byte, so it can be found and
        // altered below.
        server.File = Zip(CompressionLevel.NoCompression, ("config.json", "stickers"));
        var (host, bundler) = Start();
        host.Await(bundler.LoadAssetBundle(Remote(version: 1)));
        var kept = data.List("bundles").Single();
        var archive = data.Read(kept)!;
        // One changed letter keeps the length but no longer fits the checksum of the entry. If the
        // damage went unnoticed, the text would read "Stickers". The restart that follows is
        // needed because the first manager still has the intact bundle in memory.
        archive[archive.AsSpan().IndexOf("stickers"u8)] = (byte)'S';
        data.Write(kept, archive);

        (host, bundler) = Start();

        Assert.Equal("stickers", host.Await(bundler.LoadAssetBundle(Remote(version: 1))).Value?.LoadText("config"));
    }

    [Fact]
    public void An_archive_that_would_fill_the_memory_is_refused()
    {
        // 65 << 20 is 68,157,440 characters, or 65 MiB. Equal characters compress to very little,
        // so the download is small and it is the unpacked size that is refused.
        server.File = Zip(("bomb", new string('0', 65 << 20)));
        var (host, bundler) = Start();

        var loaded = host.Await(bundler.LoadAssetBundle(Remote(version: 1)));

        Assert.Equal("The archive is too large.", loaded.Message);
    }

    [Fact]
    public void A_picture_keeps_its_bundle_loaded_until_its_last_place_lets_go()
    {
        var info = Remote(version: 1);
        var (host, bundler) = Start();
        var first = new LoadableSingleSprite(bundler, info, "art/star");
        // A second holder of the same picture, which has to be disposed separately.
        var second = first.TransientInstance;
        Assert.Equal(20, host.Await(first.LoadAsync(host.Stage))!.Size.X);
        Assert.Same(host.Await(first.LoadAsync(host.Stage)), host.Await(second.LoadAsync(host.Stage)));
        // Loading and unloading cancel each other out; this is just a way to get hold of the
        // bundle object, so that the two pictures remain its holders.
        var bundle = host.Await(bundler.LoadAssetBundle(info)).Value!;
        bundler.UnloadAssetBundle(bundle);

        first.Dispose();
        Assert.False(bundle.Unloaded);
        second.Dispose();
        Assert.True(bundle.Unloaded);
        // An unloaded bundle gives null for a picture it used to have.
        Assert.Null(host.Await(bundle.LoadSprite("art/star", host.Stage)));
    }

    [Fact]
    public void Whoever_hears_of_a_failure_may_try_again_at_once()
    {
        var info = Remote(version: 1);
        var (host, bundler) = Start();
        var good = server.File;
        // Three bytes are not a zip archive, so the download arrives but cannot be opened.
        server.File = [1, 2, 3];

        var second = host.Await(TryTwice());

        Assert.True(second.Succeeded);

        // The second load starts directly from the continuation of the failed one. It must begin a
        // new download and not be given the failed result that has just been reported.
        async Task<Reply<AssetBundleProxy>> TryTwice()
        {
            Assert.False((await bundler.LoadAssetBundle(info)).Succeeded);
            server.File = good;
            return await bundler.LoadAssetBundle(info);
        }
    }

    /// <summary>
    /// The cases are a folder, an archive named with its extension, a missing bundle, two ways out
    /// of the game folder, a character that paths cannot contain, and no path at all.
    /// </summary>
    [Theory]
    [InlineData("packs/cats", true)]
    [InlineData("packs/dogs.zip", true)]
    [InlineData("packs/birds", false)]
    [InlineData("../secret", false)]
    [InlineData("/secret", false)]
    [InlineData("packs/\0", false)]
    [InlineData("", false)]
    public void Bundles_that_came_with_the_game_lie_in_its_folder(string path, bool isThere)
    {
        var game = Path.Combine(shipped, "game");
        // The secret folder really exists beside the game folder and has the same content, so a
        // null result means that it was refused and not merely missing.
        foreach (var folder in new[] { Path.Combine(game, "packs", "cats"), Path.Combine(shipped, "secret") })
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(folder).FullName, "config.json"), "{}");
        File.WriteAllBytes(Path.Combine(game, "packs", "dogs.zip"), Zip(("config.json", "{}")));
        var (host, bundler) = Start();

        // A path with a leading slash becomes the full path of the secret folder, since shipped is
        // put before it.
        var info = new BundleInfo(7, "pack", 1, true, path.StartsWith('/') ? shipped + path : path);
        var loaded = host.Await(bundler.LoadAssetBundle(info));

        Assert.Equal(isThere ? "{}" : null, loaded.Value?.LoadText("config"));
    }

    private static byte[] Zip(params (string Name, string Text)[] files) => Zip(CompressionLevel.Optimal, files);

    /// <summary>
    /// In this mode one entry can be open at a time, so each writer is closed before the next entry
    /// is created. The zip's directory is written when the archive is disposed, so the bytes are
    /// taken after that; ToArray still works on the closed stream.
    /// </summary>
    private static byte[] Zip(CompressionLevel level, params (string Name, string Text)[] files)
    {
        using var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
            foreach (var (name, text) in files)
                using (var file = new StreamWriter(zip.CreateEntry(name, level).Open()))
                    file.Write(text);
        return archive.ToArray();
    }

    /// <summary>
    /// Calls differ only in the version, so two results with the same number describe the same
    /// download.
    /// </summary>
    private BundleInfo Remote(int version) => new(JSONNode.Parse(
        $$"""
        {"id":1,"name":"stickers","version":{{version}},"is_local":false,"remote_path_android":"/pack.zip","is_force_cached":true}
        """)!);

    /// <summary>
    /// The data folder is shared between calls, while the host and the manager are new each time.
    /// The manager is a component and has to be shown on the host's stage before it is used.
    /// </summary>
    private (HeadlessHost Host, BundlerManager Bundler) Start()
    {
        var host = new HeadlessHost(new Library("", DeviceScreen.SmallestStep), data: data);
        var bundler = new BundlerManager(Path.Combine(shipped, "game"), new Deployment { Server = new Uri(server.Url) });
        host.Show(new SceneObject { Components = [bundler] });
        return (host, bundler);
    }
}
