/*
 * Checks that what a player owns on disk survives restarts, damage and a refusing disk. The tests
 * work on a temporary data folder and often open a second Preferences or host on it, which can
 * only know what was really written. Damaged files are copied under a name ending in ".damaged"
 * before anything replaces them, and background writes keep their order until the game has closed.
 */
namespace Tarrowind.Engine.Tests.Platform;

public class PlayerFilesTests
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no test sees another's files.
    /// </summary>
    private readonly DataFolder folder = DataFolder.Temporary();

    [Fact]
    public void Preferences_outlive_the_program_and_know_what_was_never_set()
    {
        var first = new Preferences(folder);
        first.Set("stars", 5);
        first.Set("scale", 0.1f);
        first.Set("id", "");
        first.Set("gone", 1);
        first.Remove("gone");

        // The first round reads from memory, the second from disk. An empty text differs from one
        // that was never set, and a value read as the wrong type gives null, as for "id" read as a
        // number.
        foreach (var read in new[] { first, new Preferences(folder) })
        {
            Assert.Equal((5, 0.1f, ""), (read.Int("stars"), read.Float("scale"), read.Text("id")));
            Assert.Equal((null, null, null), (read.Int("gone"), read.Int("id"), read.Text("stars")));
        }
    }

    /// <summary>
    /// The three kinds of damage are an empty file, one that breaks off, and valid JSON that isn't
    /// an object.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"stars\": 5")]
    [InlineData("[1, 2]")]
    public void A_damaged_file_is_set_aside_and_a_new_one_begun(string content)
    {
        folder.Write("preferences.json", System.Text.Encoding.UTF8.GetBytes(content));

        var preferences = new Preferences(folder);
        preferences.Set("stars", 3);

        Assert.Equal(3, new Preferences(folder).Int("stars"));
        Assert.Equal(content, File.ReadAllText(Path.Combine(folder.Path, "preferences.json.damaged")));
    }

    [Fact]
    public void A_damaged_file_that_another_program_holds_is_no_obstacle()
    {
        // A folder with the file's name stands in for a file that another program holds.
        Directory.CreateDirectory(Path.Combine(folder.Path, "till.json"));

        // The content is passed in directly, as the name itself can't be read as a file. Parsing
        // gives null, and the copy is written even though the file can't be touched.
        Assert.Null(folder.ParseJson<string>("till.json", [1, 2, 3]));

        Assert.Equal([1, 2, 3], folder.Read("till.json.damaged")!);
    }

    [Fact]
    public void A_damaged_file_that_nothing_replaces_is_set_aside_once()
    {
        folder.Write("till.json", [1, 2, 3]);
        folder.ReadJson<string>("till.json");
        var copy = Path.Combine(folder.Path, "till.json.damaged");
        // An old date on the copy makes a rewrite visible: reading the same damage again must
        // leave it alone. Other damaged content does replace the copy.
        File.SetLastWriteTimeUtc(copy, DateTime.UnixEpoch);

        folder.ReadJson<string>("till.json");
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(copy));

        folder.Write("till.json", [4]);
        folder.ReadJson<string>("till.json");
        Assert.Equal([4], folder.Read("till.json.damaged")!);
    }

    [Fact]
    public void When_the_disk_refuses_the_game_goes_on_with_what_it_knows()
    {
        // A file with the folder's name makes every write fail.
        folder.Write("full", []);
        var preferences = new Preferences(new DataFolder(Path.Combine(folder.Path, "full")));

        preferences.Set("stars", 5);

        // The failed write raises no exception, and the value stays in memory for as long as the
        // program runs.
        Assert.Equal(5, preferences.Int("stars"));
    }

    [Fact]
    public void What_the_last_moment_writes_in_the_background_arrives_before_the_end_and_in_order()
    {
        var host = new HeadlessHost(data: folder);
        host.Stage.Application.Listen(0, quitting: async () =>
        {
            // The large write isn't awaited. If the writes ran side by side, it could finish after
            // the small one and win. Run in turn, they leave the single byte of the second.
            _ = folder.InBackground(() => folder.Write("castle", new byte[1_000_000]));
            await folder.InBackground(() => folder.Write("castle", [1]));
            await folder.InBackground(() => folder.Write("tower", [2]));
        });

        // Close has to wait for the quitting handler's task, or "tower" might not be written yet.
        host.Close();

        Assert.Equal([1], folder.Read("castle")!);
        Assert.Equal([2], folder.Read("tower")!);
    }

    [Fact]
    public void Only_one_game_at_a_time_works_with_the_same_files()
    {
        // The second DataFolder is another object with the same path, so the lock must belong to
        // the folder on disk. Disposing of it lets the next game in.
        using (folder.Lock())
            Assert.Throws<StartException>(() => new DataFolder(folder.Path).Lock());
        folder.Lock().Dispose();
    }

    [Fact]
    public void Every_installation_has_one_number_of_its_own()
    {
        var id = new HeadlessHost(data: folder).Stage.Platform.Device.Id;

        // The number is kept in the data folder: the same folder gives the same one, a host with
        // other data a new one.
        Assert.Equal(id, new HeadlessHost(data: folder).Stage.Platform.Device.Id);
        Assert.NotEqual(id, new HeadlessHost().Stage.Platform.Device.Id);
    }

    [Fact]
    public void Saved_games_are_listed_replaced_and_deleted()
    {
        var host = new HeadlessHost(data: folder);
        var games = host.Stage.Platform.SavedGames;
        // The name looks like a path but must come back unchanged. Writing under the same name
        // replaces the snapshot and its content together.
        host.Await(games.Write(new Snapshot("../castle", "first", 10), [1]));
        host.Await(games.Write(new Snapshot("../castle", "second", 20), [1, 2]));

        Assert.Equal([new Snapshot("../castle", "second", 20)], host.Await(games.List()).Value!);
        Assert.Equal([1, 2], host.Await(games.Read("../castle")).Value!);

        host.Await(games.Delete("../castle"));

        Assert.Empty(host.Await(games.List()).Value!);
        // Reading a deleted game gives a failed result instead of an exception.
        Assert.False(host.Await(games.Read("../castle")).Succeeded);
    }
}
