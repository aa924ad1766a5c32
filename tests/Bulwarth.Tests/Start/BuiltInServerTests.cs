/*
 * Tests the game with a server of its own, which keeps its files in the player's data folder: the
 * identity, the links, the port, and play without a server if it can't start. Start makes a new
 * host on the same folder each time. The features are reached through a static entry point, so a
 * test can read the latest run's values even after its host is closed.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.CoreDefaults;

namespace Tarrowind.Bulwarth.Tests.Start;

public class BuiltInServerTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder files = DataFolder.Temporary();

    private static CoreDefaultsFeature Core => KRGC.Features.CoreDefaults();

    [Fact]
    public void The_player_outlives_the_server_and_every_link_leads_to_one_of_its_pages()
    {
        var host = Start();
        var id = Core.PlayerId;
        host.Close();

        host = Start();
        // The same id in the second run shows that the player was recognised and not registered
        // anew.
        Assert.Equal((id, true), (Core.PlayerId, KRGC.Features.Chronometer().IsValid));
        string[] links =
        [
            Core.TermsUrl, Core.PrivacyUrl, Core.PrivacyPartnersUrl, Core.VkSupportLink, Core.FbSupportLink, Core.ShareLink,
            Core.AppStoreLink, Core.DevStoreId,
        ];
        using var browser = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        var pages = host.Await(Task.WhenAll(links.Select(link => browser.GetStringAsync(link))));
        host.Close();

        Assert.All(pages, page => Assert.Contains("<html", page));
    }

    [Fact]
    public void A_link_that_was_passed_on_works_in_later_runs_unless_its_port_has_been_taken()
    {
        var host = Start();
        var link = Core.ShareLink;
        host.Close();

        Start().Close();
        // Core now belongs to the second run while the link is from the first, so this compares
        // the two runs.
        Assert.Equal(link, Core.ShareLink);

        // Occupies the port of the link, so the next run has to choose another. The valid time at
        // the end shows that its server works there.
        using var stranger = new TcpListener(IPAddress.Loopback, new Uri(link).Port);
        stranger.Start();
        Start().Close();
        Assert.NotEqual(link, Core.ShareLink);
        Assert.True(KRGC.Features.Chronometer().IsValid);
    }

    [Fact]
    public void When_the_server_cannot_start_the_game_plays_offline()
    {
        // A file now has the name that the server needs for its folder.
        files.Write(BuiltInServer.Folder, "a file in the way"u8);

        Start().Close();

        Assert.Equal(("", false), (Core.PlayerId, KRGC.Features.Chronometer().IsValid));
    }

    [Fact]
    public void After_the_database_is_lost_the_player_gets_a_new_identity()
    {
        Start().Close();
        var lost = Core.PlayerId;
        // Overwrites the files instead of deleting them, so the server meets contents that it
        // can't read as a database.
        foreach (var file in files.List(BuiltInServer.Folder))
            files.Write(file, "no database any more"u8);

        var host = Start();

        Assert.NotEqual(lost, Core.PlayerId);
        // The new identity must also be usable: the server accepts a change to this player.
        Assert.True(host.Await(Core.GameAdapter!.UpdatePlayer("Ann", "{}", "de")).Succeeded);
        host.Close();
    }

    [Fact]
    public void The_program_registers_its_player_and_logs_no_key()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Bulwarth");
        using var game = Process.Start(new ProcessStartInfo(program, ["--headless", "--data", files.Path])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        // ReadToEnd returns once the program has closed its output, so the log is complete.
        var log = game.StandardOutput.ReadToEnd() + game.StandardError.ReadToEnd();
        game.WaitForExit();

        // Opens the program's data folder in this process, to learn the key of the player that it
        // registered.
        var host = new HeadlessHost(library, data: files);
        host.Play(new Game());
        var deployment = JSONNode.Parse(File.ReadAllText(Path.Combine(Library.Folder, "config", "deployment.json")));
        // Looks for the player's key and for each value under each service of the deployment file.
        string[] keys = [Core.GameAdapter!.PlayerKey!, .. deployment.SelectMany(service => service).Select(key => key.Text!)];
        Assert.Contains("The time is confirmed", log);
        Assert.NotEqual("", Core.PlayerId);
        Assert.All(keys, key => Assert.DoesNotContain(key, log));
    }

    private HeadlessHost Start()
    {
        var host = new HeadlessHost(library, data: files);
        host.Play(Game.WithOwnServer());
        return host;
    }
}
