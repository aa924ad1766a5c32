/*
 * Checks what a game finds when its save files are damaged, half written, misplaced or blocked.
 * Each test runs whole WordGames one after another on the same temporary folder, so what one game
 * saves on closing is what the next one starts from. Between games the test alters main.state or
 * main.state.backup directly. It then judges by the word the next game loaded, the files left
 * behind and what the player was told.
 */
using Tarrowind.GameCore.Features.Save.Codecs;

namespace Tarrowind.GameCore.Tests.Save;

public class SaveFilesTests
{
    private readonly DataFolder files = DataFolder.Temporary();

    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "truncated", static save => save[..(save.Length / 2)] },
        { "empty", static _ => [] },
        { "changed in one letter", static save => [.. save[..^9], (byte)(save[^9] ^ 1), .. save[^8..]] },
        { "foreign", static _ => [.. "{\"gm\": {}, \"ftrs\": {}}"u8] },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_save_is_met_with_the_last_good_one_and_kept(string _, Func<byte[], byte[]> damage)
    {
        // Two games are needed: the second one's save moves the first one's into the role of last
        // good save, which the third game must fall back on.
        Play("first");
        Play("second");
        var damaged = damage(files.Read("main.state")!);
        files.Write("main.state", damaged);

        Assert.Equal("first", Play("third"));

        Assert.Equal(damaged, files.Read("main.state.damaged"));
        Assert.Equal("third", Play("fourth"));
    }

    [Fact]
    public void When_no_copy_is_good_a_new_game_starts_and_the_damaged_save_is_kept()
    {
        files.Write("main.state", [1, 2, 3]);

        var game = new WordGame(files);
        game.Host.Close();

        // The status is read after closing, so the save made on closing must not clear it, nor may
        // it touch the kept copy.
        Assert.Equal(SaveStatus.Corrupted, game.Saving.SaveStatus);
        Assert.Equal([1, 2, 3], files.Read("main.state.damaged")!);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_save_that_could_not_take_its_place_is_found_beside_it(bool isFirst)
    {
        Play("first");
        var first = files.Read("main.state")!;
        Play("second");
        // Recreates a save that was written in full but not yet renamed: the newest word is in
        // main.state.backup, while main.state is missing or still holds "first".
        File.Move(Path.Combine(files.Path, "main.state"), Path.Combine(files.Path, "main.state.backup"));
        if (!isFirst)
            files.Write("main.state", first);

        var game = new WordGame(files);

        // The save in main.state.backup is complete, so the player isn't told of any damage.
        Assert.Equal(("second", 0), (game.Word, game.Player.Asked.Count));
    }

    [Theory]
    [InlineData("first")]
    [InlineData("")]
    public void A_save_that_was_only_half_written_is_no_damage(string before)
    {
        Play("first");
        // Forty bytes are the start of a real save, as an interrupted write leaves it. The intact
        // main.state must win; without one, the game starts with an empty word and no warning.
        files.Write("main.state.backup", files.Read("main.state")![..40]);
        if (before == "")
            files.Delete("main.state");

        var game = new WordGame(files);

        Assert.Equal((before, 0), (game.Word, game.Player.Asked.Count));
    }

    [Fact]
    public void A_disk_that_refuses_is_told_until_it_gives_way_and_loses_nothing()
    {
        Play("first");
        var before = files.Read("main.state");
        var game = new WordGame(files) { Word = "second" };
        // A folder with the file's name makes saving fail.
        var obstacle = Directory.CreateDirectory(Path.Combine(files.Path, "main.state.backup.new"));
        Assert.False(Save());
        game.Host.Run(50);
        Assert.Equal(["saving fails", "saving fails", "saving fails"], game.Player.Asked);
        Assert.Equal(before, files.Read("main.state"));

        obstacle.Delete();
        game.Host.Run(50);
        // Still three after another 50 seconds, so the complaints stopped once the folder was
        // gone.
        Assert.Equal(3, game.Player.Asked.Count);
        // The first game is still open, so "second" can have reached the disk only through its own
        // repeated attempts.
        Assert.Equal("second", new WordGame(files).Word);

        bool Save() => game.Host.Await(game.Saving.Save(new SaveOptions()));
    }

    [Theory]
    [InlineData("main.state")]
    // The backup is replaced too, never written over: after an interrupted write, it's the newest save.
    [InlineData("main.state.backup")]
    public void A_save_waits_for_another_program_that_holds_the_file_for_an_instant(string held)
    {
        var game = new WordGame(files) { Word = "castle" };
        // A folder with the file's name stands in for a file that another program holds.
        var obstacle = Directory.CreateDirectory(Path.Combine(files.Path, held));
        var otherProgram = new Thread(() =>
        {
#pragma warning disable RS0030 // While other tests keep the pool busy, a task could come too late.
            Thread.Sleep(300);
#pragma warning restore RS0030
            obstacle.Delete();
        });
        otherProgram.Start();

        game.Host.Close();
        // The folder must be gone before the next game reads the files.
        otherProgram.Join();

        Assert.Equal(("castle", 0), (new WordGame(files).Word, game.Player.Asked.Count));
    }

    [Fact]
    public void A_last_good_save_that_is_damaged_too_is_not_taken()
    {
        Play("first");
        var game = new WordGame(files);
        _ = game.Saving.BreakBackupSave(new EncodedSave([1, 2, 3]));
        game.Host.Close();
        // Emptied after closing, because closing writes main.state again.
        files.Write("main.state", []);

        game = new WordGame(files);

        Assert.Equal(("", "damaged, none"), (game.Word, game.Player.Asked.Single()));
    }

    /// <returns>The word in the save that the game started with.</returns>
    private string Play(string word)
    {
        var game = new WordGame(files);
        var found = game.Word;
        game.Word = word;
        // Closing saves the new word; without it the next game would find the old one.
        game.Host.Close();
        return found;
    }
}
