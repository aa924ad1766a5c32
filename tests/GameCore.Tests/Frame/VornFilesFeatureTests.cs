/*
 * Checks how VornFilesFeature answers for a file name, a JSON document or a zipped asset. The
 * shared temporary folder holds the files that came with the game, and the function passed to the
 * constructor plays the download.
 */
using System.IO.Compression;

namespace Tarrowind.GameCore.Tests.Frame;

public sealed class VornFilesFeatureTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// TextByName tries the download, then the folder, then gives an empty string. RawByName knows
    /// the download alone: old.json lies in the folder and still gives null.
    /// </summary>
    [Theory]
    [InlineData("both.json", "new")]
    [InlineData("old.json", "old")]
    [InlineData("none.json", "")]
    public void Downloaded_files_go_before_the_copies_that_came_with_the_game(string name, string expected)
    {
        File.WriteAllText(Path.Combine(folder, "both.json"), "old");
        File.WriteAllText(Path.Combine(folder, "old.json"), "old");
        var files = new VornFilesFeature(folder, static file => file == "both.json" ? "new" : null);

        Assert.Equal(expected, files.TextByName(name));
        Assert.Equal(expected == "new", files.RawByName(name) != null);
    }

    /// <summary>
    /// Empty text counts as no document, so it is not logged, though it isn't valid JSON either.
    /// </summary>
    [Theory]
    [InlineData("""{ "a": 1, "b": 2 }""", false)]
    [InlineData("""{ "a": 1,, "b": 2 }""", true)]
    [InlineData("", false)]
    public void A_document_that_cannot_be_read_is_logged_by_its_name(string text, bool isLogged)
    {
        using var log = new HeardLog();

        new VornFilesFeature(folder, _ => text).JsonByName("ads.json");

        Assert.Equal(isLogged, log.ToString().Contains("ads.json"));
    }

    [Theory]
    [InlineData("ui.zip", "Icon", true)]
    [InlineData("ui.zip", "banner", false)]
    [InlineData("none.zip", "icon", false)]
    public void An_asset_of_a_bundle_is_found_by_a_part_of_its_path(string bundle, string name, bool isFound)
    {
        // The archive must be closed before it is read, because its directory is written on
        // disposal.
        using (var zip = ZipFile.Open(Path.Combine(folder, "ui.zip"), ZipArchiveMode.Create))
            zip.CreateEntry("assets/ui/icon.png").Open().Write([7]);

        // "Icon" finds assets/ui/icon.png, so case doesn't matter. A missing bundle gives null,
        // like a missing asset.
        Assert.Equal(isFound ? [7] : null, new VornFilesFeature(folder).GetAssetFromBundleByName(bundle, name));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
