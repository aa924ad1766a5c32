/*
 * Tests the list of other games and its icons against a local server: retries, caching across runs
 * and odd answers. Feature comes from the static KRGC.Features, so each test starts a game before
 * using it. Downloads are counted from the requests the server has seen, over both games where a
 * test starts two.
 */
using Tarrowind.GameCore.Services.KRGames;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Tests.Services;

public sealed class KRGamesFeatureTests : IDisposable
{
    private const string List = "/banners/list";

    private readonly TestServer server = new();

    private static KRGamesFeature Feature => KRGC.Features.GetFeature<KRGamesFeature>()!;

    private int IconDownloads => server.Requests.Paths.Count(static path => path.EndsWith(".png"));

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Two failures leave the third attempt to succeed with 3 games, while three failures use up
    /// the attempts and give an empty list.
    /// </summary>
    [Theory]
    [InlineData(2, 3)]
    [InlineData(3, 0)]
    public void The_list_gets_three_attempts_in_a_run_however_often_it_is_wanted(int failures, int games)
    {
        server.Faults.Set(List, Fault.Status500, failures);
        var game = new TestServices(server).Start();

        // The second call adds no request, whether the first ended with a list or with nothing.
        Assert.Equal((games, games), (Banners(game).Count, Banners(game).Count));
        Assert.Equal(3, server.Requests.To(List).Count);
    }

    /// <summary>
    /// The count includes the first download. An icon 6 days old is reused, one 8 days old is
    /// loaded again, and damage forces a new download even at 6 days.
    /// </summary>
    [Theory]
    [InlineData(6, false, 1)]
    [InlineData(8, false, 2)]
    [InlineData(6, true, 2)]
    public void An_icon_is_downloaded_once_for_all_who_wait_and_again_when_it_is_old_or_damaged(
        int days, bool isDamaged, int downloads)
    {
        var game = new TestServices(server).Start();
        var banner = Banners(game)[0];
        // Both loads begin before either is awaited, so they overlap and must share one result.
        var first = Feature.LoadBanner(banner);
        var second = Feature.LoadBanner(banner);
        Assert.Same(game.Host.Await(first).Value, game.Host.Await(second).Value);
        var save = Feature.GenerateSaveData();
        if (isDamaged)
            game.Platform.Folder.Write($"KRGamesIcons/{banner.BannerId}.png", "damaged"u8);

        server.Clock.Advance(TimeSpan.FromDays(days));
        game = new TestServices(server, game.Platform.Folder).Start();
        // The new game has the old folder but knows nothing of the banner's saved state until this
        // call, so it must precede the load.
        Feature.PrepareFromSave(save);

        Assert.True(game.Host.Await(Feature.LoadBanner(banner)).Succeeded);
        Assert.Equal(downloads, IconDownloads);
    }

    [Fact]
    public void A_lying_server_reaches_no_other_preference_and_leaves_the_settings_whole()
    {
        var banner = """{"img":"/pages/terms","link":"https://tarrowind.example/x","name":"X","url_shema":"mine"}""";
        // Only the first entry is a complete banner; the others are one with a malformed image
        // address and a bare number. Its "mine" is also the name of the preference set below,
        // which must keep its value.
        server.Faults.Set(List, Fault.Body($$$"""{"response":{"banners":[{{{banner}}},{"img":"::"},7]}}"""));
        var game = new TestServices(server).Start();
        game.Platform.Preferences.Set("mine", "untouched");

        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        game.Host.Run(1);
        game.Host.Tap(game.Canvas.All<GameButton>().First());

        Assert.Equal([new Uri("https://tarrowind.example/x")], game.Host.Opened);
        Assert.Equal(("untouched", true), (game.Platform.Preferences.Text("mine"), Banners(game)[0].IsOld));
        Assert.Empty(game.Platform.Folder.List("KRGamesIcons"));
    }

    private static List<BannerData> Banners(TestServices game) =>
        [.. (game.Host.Await(Feature.Load()).Value ?? []).Cast<BannerData>()];
}
