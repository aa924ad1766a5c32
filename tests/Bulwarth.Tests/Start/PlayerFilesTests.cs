using System.Text;
using Tarrowind.Bulwarth.Core;
using Tarrowind.GameCore.Features.CoreDefaults;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The real game over a data folder to which things have happened. The player has 70 crystals.</summary>
public class PlayerFilesTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder files = DataFolder.Temporary();
    private HeadlessHost host = null!;
    private Game game = null!;

    /// <summary>They are paid while the opening picture still shows, as a bonus code would be.</summary>
    public PlayerFilesTests()
    {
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
        var written = Directory.GetFiles(files.Path, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(files.Path, file));
        foreach (var name in written.Concat(strays).Where(static name => name != "main.state"))
            files.Write(name, Encoding.Latin1.GetBytes(content));

        for (var start = 0; start < 2; start++)
        {
            Start();
            Assert.True(IsStarted);
            Assert.Equal("70", Crystals);
            host.Close();
        }

        Assert.Empty(Directory.GetFiles(files.Path, "*.damaged.damaged", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_save_that_cannot_be_read_now_is_waited_for_and_not_given_up()
    {
        using (File.Open(Path.Combine(files.Path, "main.state"), FileMode.Open, FileAccess.Read, FileShare.None))
            Start();
        Assert.False(IsStarted);

        host.Tap(host.Stage.Root.All<AlertFrame>().Single().All<Button>().Single());
        host.Run(2);

        Assert.Equal("70", Crystals);
    }

    [Fact]
    public void A_player_whose_save_is_damaged_is_told_that_an_older_one_goes_on()
    {
        files.Write("main.state", "?"u8);
        Directory.Delete(Path.Combine(files.Path, "cloud"), recursive: true);

        Start();

        Assert.Equal("50", Crystals);
        Assert.Contains(host.Stage.Root.All<Label>(), static label => label.Text == Texts.KrgcUiSavedamagedOlder);
    }

    private void Start()
    {
        host = new HeadlessHost(library, data: files);
        game = host.Show(new Game());
        host.Run(2);
    }
}
