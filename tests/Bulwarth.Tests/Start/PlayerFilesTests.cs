/*
 * Starts the game again and again on one data folder whose contents are spoiled, locked or removed
 * between the starts, and checks which balance the player ends up with. The constructor first
 * plays two short sessions, so every test begins with a current save, an older one and spare
 * copies under `cloud`. `Start` replaces `host` and `game`, and `IsStarted` and `Crystals` then
 * speak of the latest start. The amount tells which copy was used: 70 is the latest state and 50
 * the one before it.
 */
using System.Text;
using Tarrowind.Bulwarth.Core;
using Tarrowind.GameCore.Features.CoreDefaults;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The real game, with files that are damaged, missing or locked. The player has 70 crystals.</summary>
public class PlayerFilesTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder files = DataFolder.Temporary();
    private HeadlessHost host = null!;
    private Game game = null!;

    /// <summary>
    /// Grants the 70 crystals in two sessions, each time while the opening picture still shows, as a bonus code would.
    /// </summary>
    public PlayerFilesTests()
    {
        // Two sessions are needed, not one of 70: the first leaves a state with 50 crystals, to
        // which the game falls back when the newer save is damaged.
        foreach (var crystals in (int[])[50, 20])
        {
            Start();
            KRGC.Features.CoreDefaults().GameAdapter!.AddHardCurrency(crystals);
            host.Close();
        }
    }

    private bool IsStarted => game.Get<CoreSceneController>()!.IsInitialized;

    private string Crystals => KRGC.Features.CoreDefaults().GameAdapter!.CurrencyAmount;

    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("null")]
    [InlineData("[null,{}]")]
    [InlineData("""{"sch":1,"sch":2,"deviceId":"\ud800","Snapshot":null}""")]
    [InlineData("{\"\u00ff\":\"\u00fe\"}")]
    [InlineData("{\"deviceId\":\"\u00fe\"}")]
    public void No_other_file_keeps_a_player_with_a_sound_save_from_starting(string content)
    {
        string[] strays = ["cloud/desktop.ini", "cloud/other.json", "store.json", "notifications.json"];
        // `GetFiles` returns a finished array, so writing the strays below does not change the
        // list while it is walked.
        var written = Directory.GetFiles(files.Path, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(files.Path, file));
        foreach (var name in written.Concat(strays).Where(static name => name != "main.state"))
            files.Write(name, Encoding.Latin1.GetBytes(content));

        // The second start meets whatever the first one left behind, including files that it set
        // aside.
        for (var start = 0; start < 2; start++)
        {
            Start();
            Assert.True(IsStarted);
            Assert.Equal("70", Crystals);
            host.Close();
        }

        // A file already set aside as damaged must not be set aside again under a doubled ending.
        Assert.Empty(Directory.GetFiles(files.Path, "*.damaged.damaged", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_save_that_cannot_be_read_now_is_waited_for_and_not_given_up(bool seemsGone)
    {
        var save = Path.Combine(files.Path, "main.state");
        var aside = Path.Combine(files.Path, "aside");
        if (seemsGone)
        {
            // Puts a folder in place of the save. As on an unresponsive disk, the file seems missing, but reading it fails.
            File.Move(save, aside);
            Directory.CreateDirectory(save);
            Start();
            Directory.Delete(save);
            File.Move(aside, save);
        }
        else
        {
            // The lock lasts just for the start. It is released before the button is tapped, so
            // the next attempt to read succeeds.
            using (File.Open(save, FileMode.Open, FileAccess.Read, FileShare.None))
                Start();
        }

        Assert.False(IsStarted);

        host.Tap(host.Stage.Root.All<AlertFrame>().Single().All<Button>().Single());
        host.Run(2);

        Assert.Equal("70", Crystals);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_whose_save_is_damaged_or_gone_is_told_that_an_older_one_goes_on(bool isGone)
    {
        files.Write("main.state", "?"u8);
        if (isGone)
            files.Delete("main.state");
        // Without the spare copies, the older state beside the save is the one left to go on with,
        // hence 50 and not 70.
        Directory.Delete(Path.Combine(files.Path, "cloud"), recursive: true);

        Start();

        Assert.Equal("50", Crystals);
        Assert.Contains(host.Stage.Root.All<Label>(), static label => label.Text == Texts.KrgcUiSavedamagedOlder);
    }

    [Theory]
    [InlineData(true, "70")]
    [InlineData(false, "0")]
    public void A_player_whose_saves_are_gone_is_asked_about_the_spare_copy(bool restores, string crystals)
    {
        // The pattern also catches the older states beside the save, so nothing but the spare
        // copies in `cloud` remains.
        foreach (var save in Directory.GetFiles(files.Path, "main.state*"))
            File.Delete(save);
        Start();

        host.Answer(restores ? Texts.KrgcUiSaverestoreRestore : Texts.KrgcUiSaverestoreNo);
        // Declining would lose the progress, so it takes a second tap on the danger button; the
        // player then begins with 0.
        if (!restores)
            host.Tap(host.Stage.Root.All<Button>().Last(static button => button.Look == ButtonLook.Danger));
        host.Run(2);

        Assert.Equal(crystals, Crystals);
    }

    [Fact]
    public void A_spare_copy_that_is_ahead_is_offered_and_asked_for_again_when_it_cannot_be_read()
    {
        // Holds the state with 70 crystals. Put back after a session that adds 30, it leaves the
        // spare copy ahead with 100.
        var behind = files.Read("main.state")!;
        Start();
        KRGC.Features.CoreDefaults().GameAdapter!.AddHardCurrency(30);
        host.Pause(600);
        host.Close();
        files.Write("main.state", behind);
        Start();

        // `OpenWrite` shares the files with nobody, so reading the copies fails until they are
        // disposed. `ToList` opens them here; the lazy `Select` alone would open none.
        var copies = Directory.GetFiles(Path.Combine(files.Path, "cloud")).Select(File.OpenWrite).ToList();
        host.Tap(host.Stage.Root.All<Label>().Single(static label => label.Text == Texts.KrgcUiSaveselectCloud));
        host.Answer(Texts.KrgcUiSaveselectContinue);
        copies.ForEach(static held => held.Dispose());
        host.Answer(Texts.KrgcUiRepeat);
        host.Run(2);

        Assert.Equal("100", Crystals);
    }

    [Fact]
    public void A_disk_that_refuses_the_save_is_told_in_a_banner()
    {
        Start();
        // Makes saving fail: a folder has the name of the file that it writes first.
        Directory.CreateDirectory(Path.Combine(files.Path, "main.state.backup.new"));

        KRGC.Features.Save().Save();
        host.Run(0.5f);

        Assert.True(host.Shows(Texts.KrgcUiSavefailedMessage));
    }

    /// <summary>
    /// Leaves the previous host open, so a caller that starts again closes it first.
    /// </summary>
    private void Start()
    {
        host = new HeadlessHost(library, data: files);
        game = host.Show(new Game());
        host.Run(2);
    }
}
