/*
 * Changes the files that a test server offers and checks what the next launch serves, downloads
 * and leaves on the disk. The launches of a test share one player folder, and Start does not close
 * its game, so the next launch finds what a killed game would leave. Downloads counts the requests
 * for the archive over the whole test, which tells a file taken from the disk from one fetched
 * again. The later tests send damaged or hostile archives and lists, after which the old files
 * must still be there.
 */
using System.IO.Compression;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

public sealed class RemoteFilesTests : IDisposable
{
    public const string Archive = "/vorn/files.zip";

    /// <summary>
    /// Two versions of one file: the price in the text shows which version was served.
    /// </summary>
    private const string Prices = "prices.json", Cheap = """{"bread":"3 €"}""", Dear = """{"bread":"5 €"}""";

    private readonly TestServer server = new();
    /// <summary>
    /// The folder itself is named like a file, which brings out code that looks for endings in the
    /// whole path and not in the file name.
    /// </summary>
    private readonly DataFolder player = new(Path.Combine(DataFolder.Temporary().Path, "odd.json.meta"));

    public RemoteFilesTests() => server.Services.Files.Replace(Prices, Cheap);

    private int Downloads => server.Requests.To(Archive).Count;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Files_are_downloaded_when_they_have_changed_and_only_then(bool encoded)
    {
        var settings = new Configuration { EncryptionFiles = encoded };
        server.Services.Files.Replace("words.csv", "a,b");

        // No game here is closed, as if each was killed. Even then, the next one must not download unchanged files again.
        Assert.Equal((Cheap, 1), (Start(settings).GetFile(Prices), Downloads));
        // The tuple is evaluated from left to right, so Downloads is read after the launch. The
        // second launch leaves it at 1.
        Assert.Equal((Cheap, 1), (Start(settings).GetFile(Prices), Downloads));
        server.Services.Files.Replace(Prices, Dear);
        var vorn = Start(settings);

        Assert.Equal((Dear, 2), (KRGC.Features.VornFiles().TextByName(Prices), Downloads));
        Assert.Equal("a,b", vorn.GetFile("words.csv"));
        // An encoded file begins with 32 hexadecimal digits ahead of its text. Without encoding
        // the JSON lies there as it is, starting with its brace.
        Assert.Matches(encoded ? "^[0-9A-F]{32}eyJ" : "^{", File.ReadAllText(vorn.PathToFile(Prices)!));
    }

    [Theory]
    [InlineData(true, Cheap)]
    [InlineData(false, Dear)]
    public void A_published_game_reads_its_encoded_copies_unless_somebody_has_edited_them(bool encoded, string expected)
    {
        var folder = Directory.CreateDirectory(Path.Combine(player.Path, "published")).FullName;
        var settings = new Configuration { EncryptionFiles = encoded, Salt = server.Config.Deployment.VornSalt };
        File.WriteAllText(Path.Combine(folder, Prices), Cheap);
        VornFilesFeature.Encode(folder, settings);
        // The plain file is changed after the encoding, so the two copies differ: Cheap means that
        // the encoded one was read, Dear the plain one.
        File.WriteAllText(Path.Combine(folder, Prices), Dear);
        var files = new VornFilesFeature(folder, decode: Start(settings).DecodeFile);
        Assert.Equal(expected, files.TextByName(Prices));

        // The pattern has no ending, so it finds the encoded copies and leaves prices.json alone.
        // Once they are spoilt, the plain text must be served.
        foreach (var copy in Directory.GetFiles(folder, "prices", SearchOption.AllDirectories))
            File.AppendAllText(copy, "AAAA");
        Assert.Equal(Dear, files.TextByName(Prices));
    }

    [Fact]
    public void The_texts_of_all_languages_arrive_word_for_word()
    {
        Start();
        var folder = Path.Combine(Library.Folder, "texts");
        var shipped = new Terms(folder, new Problems());
        // This instance has no folder to load from. What it can say comes from the downloaded
        // table alone.
        var arrived = new Terms("", new Problems());

        arrived.Import(KRGC.Features.VornFiles().TextByName("localization.csv"));

        Assert.Equal(shipped.Languages, arrived.Languages);
        // The first row holds the headings, and the key of each other row is the part before its
        // first tab.
        var keys = File.ReadLines(Path.Combine(folder, "english.tsv")).Skip(1)
            .Select(static row => Phrase.Of(row.Split('\t')[0]));
        Assert.All(keys, key => Assert.All(shipped.Languages, language =>
            Assert.Equal(shipped.Say(key, language: language), arrived.Say(key, language: language))));
    }

    [Fact]
    public void An_edited_file_is_not_served_and_takes_all_others_along_until_they_come_again()
    {
        var vorn = Start();
        // The extra characters change the content, so it no longer matches what was downloaded and
        // the client refuses to serve it.
        File.AppendAllText(vorn.PathToFile(Prices)!, "AAAA");
        Assert.Null(vorn.GetFile(Prices));

        server.Faults.Set(Archive, Fault.Status500, times: 1);
        // The launch drops the whole set because of one edited file, and its download fails, so
        // even an untouched file is gone. The next launch meets no fault and brings them back.
        Assert.Null(Start().GetFile("core_defaults.json"));
        vorn = Start();
        Assert.Equal(Cheap, vorn.GetFile(Prices));
        Assert.NotNull(vorn.GetFile("core_defaults.json"));
    }

    [Fact]
    public void The_backend_can_go_back_to_a_version_that_is_still_on_the_disk_or_to_none()
    {
        // Two steps up from the file is the folder of its version, whose name begins with the
        // version number and an underscore.
        var number = Path.GetFileName(Path.GetFullPath($"{Start().PathToFile(Prices)}/../..")).Split('_')[0];
        server.Services.Files.Replace(Prices, Dear);
        Start();

        // The reply names the old version without an address for an archive. Cheap can therefore
        // only come from the disk, and the count stays at the two earlier downloads.
        server.Faults.Set("/vorn/version/check", Fault.Body($$"""{"response":{"q":{"files":{"version":{{number}} } } } }"""), 1);
        Assert.Equal((Cheap, 2), (Start().GetFile(Prices), Downloads));
        server.Services.Backend.Flags = new() { UseLocalFiles = true };
        Assert.Null(Start().GetFile(Prices));
    }

    [Fact]
    public void A_new_version_of_the_game_forgets_what_the_old_one_has_downloaded()
    {
        var path = Start().PathToFile(Prices);
        var state = player.Read("vorn/state.dic")!;
        // One changed letter makes the name "xpp_version". The length stays the same and the file
        // readable, but the state no longer has an entry for the version of the game.
        state[state.AsSpan().IndexOf("app_version"u8)] = (byte)'x';
        player.Write("vorn/state.dic", state);
        // The backend offers no files now, so a new download cannot hide whether the old ones were
        // forgotten.
        server.Services.Backend.Flags = new() { OffersFiles = false };

        Assert.Null(Start().GetFile(Prices));
        Assert.False(File.Exists(path));
        // The last check reports version 0, as a client without files does.
        Assert.Equal("0", server.Requests.To("/vorn/version/check")[^1]["ver"]);
    }

    [Theory]
    [InlineData("wrong hash")]
    [InlineData("garbage in transit")]
    [InlineData("no zip")]
    [InlineData("climbs out")]
    [InlineData("climbs out backwards")]
    [InlineData("absolute")]
    [InlineData("swells")]
    [InlineData("countless")]
    public void A_bad_archive_leaves_the_files_as_they_were_and_the_game_starts_with_them(string kind)
    {
        Start();
        var before = FilesOfBackend();
        server.Services.Files.Replace(Prices, Dear);
        // The first two kinds spoil the transfer of a proper archive, the others replace the
        // archive itself. "swells" unpacks to twice 40 MB from very little data, "countless" has
        // 5000 empty entries, and "no zip" falls through to three loose bytes.
        if (kind == "wrong hash")
            server.Faults.Set("/vorn/version/check", Fault.WrongCheckValue);
        else if (kind == "garbage in transit")
            server.Faults.Set(Archive, Fault.Garbage);
        else
            server.Services.Files.ReplaceArchive(kind switch
            {
                "climbs out" => Zip(1, "Resources/../../../escaped"),
                "climbs out backwards" => Zip(1, @"..\escaped"),
                "absolute" => Zip(1, Path.Combine(player.Path, "vorn", "escaped")),
                "swells" => Zip(40 << 20, "Resources/a", "Resources/b"),
                "countless" => Zip(0, [.. Enumerable.Range(0, 5000).Select(static i => $"Resources/{i}")]),
                _ => [1, 2, 3],
            });

        var game = new BackendGame(server, player);

        Assert.True(game.IsStarted);
        Assert.Equal(Cheap, game.Vorn.GetFile(Prices));
        // The sorted paths must be the same as before, so a rejected archive may leave neither new
        // files nor half-unpacked folders here.
        Assert.Equal(before, FilesOfBackend());

        string[] FilesOfBackend() =>
            [.. Directory.GetFiles(Path.Combine(player.Path, "vorn"), "*", SearchOption.AllDirectories).Order()];
    }

    [Fact]
    public void An_archive_that_lies_about_its_size_gives_no_more_than_it_has_declared()
    {
        var archive = Zip(80 << 20, "Resources/a");
        // In a zip file the entry in the central directory starts with this signature and has the
        // unpacked size 24 bytes further on. The 80 MB entry now claims to have 10 bytes.
        BitConverter.TryWriteBytes(archive.AsSpan(archive.AsSpan().LastIndexOf("PK\u0001\u0002"u8) + 24), 10);
        server.Services.Files.ReplaceArchive(archive);

        Start();

        // This also holds if the archive was rejected and no such file exists.
        Assert.All(new DirectoryInfo(player.Path).GetFiles("a", SearchOption.AllDirectories),
            file => Assert.True(file.Length <= 10));
    }

    [Fact]
    public void The_list_of_files_cannot_reach_a_file_outside_of_their_folder()
    {
        var number = Path.GetFileName(Path.GetFullPath($"{Start().PathToFile(Prices)}/../..")).Split('_')[0];
        // The version is the one already on the disk, so its files are checked against this list.
        // The entry climbs four folders up to device-id in the player's folder, with a made-up
        // hash.
        server.Faults.Set("/vorn/version/check", Fault.Body($$"""
            {"response":{"q":{"files":{"version":{{number}},
             "resources_list":[{"filename":"../../../../device-id","hash":"a-b"}] } } } }
            """));

        Start();

        // The file must survive, although the list names it with a hash that does not belong to
        // it.
        Assert.NotNull(player.Read("device-id"));
    }

    public void Dispose() => server.Dispose();

    private static byte[] Zip(int bytesEach, params string[] names)
    {
        using var archive = new MemoryStream();
        // The inner block closes the archive before the bytes are taken, because the central
        // directory is written on closing. The memory stream can still be read after that.
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
            foreach (var name in names)
            {
                // Each entry is closed at the end of its turn, as an archive being created allows
                // one open entry at a time.
                using var entry = zip.CreateEntry(name, CompressionLevel.Fastest).Open();
                entry.Write(new byte[bytesEach]);
            }

        return archive.ToArray();
    }

    private VornFeature Start(Configuration? settings = null) => new BackendGame(server, player, settings).Vorn;
}
