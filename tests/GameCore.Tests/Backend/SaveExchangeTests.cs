/*
 * Moves saves between games through the exchange of a test server, both by tapping through the
 * developer page and by calling the feature directly. Time played serves as the mark of a save: a
 * game started afterwards from the same folder shows by its total time which save it has read.
 * Failed transfers must report their failure, and a failed import must leave the player's save in
 * use.
 */
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameCore.Features.SaveExchange.Utils;

namespace Tarrowind.GameCore.Tests.Backend;

public sealed class SaveExchangeTests : IDisposable
{
    private const int Played = 1000;

    private readonly TestServer server = new();
    private readonly DataFolder files = DataFolder.Temporary();

    [Fact]
    public void A_save_goes_from_one_developer_page_to_another_and_the_replaced_one_is_kept()
    {
        var giver = new OnlineGame(server);
        // Gives this save a total time of 1000 seconds, which the new player who imports it cannot
        // have reached.
        giver.Host.Pause(Played);
        Use(giver, field: 0, Texts.KrgcUiDevmodeExport);
        Assert.Contains(giver.Canvas.All<Label>(), label => label.Text == Texts.KrgcUiDevmodeExported);

        var taker = new OnlineGame(server, files);
        Use(taker, field: 1, Texts.KrgcUiDevmodeImport);
        // The import ends the application. The imported save is read by the next game that starts
        // from the folder, not by this one.
        Assert.True(taker.Host.Stage.Application.IsEnding);
        taker.Host.Close();

        Assert.InRange(new OnlineGame(server, files).Clock.TotalTime, Played, Played + 10);
        Assert.NotNull(files.Read(SaveExchangeFeature.ReplacedSaveName));

        static void Use(OnlineGame game, int field, Phrase button)
        {
            // Must come before the page opens, because the page has no fields for anyone but
            // developers.
            game.Host.Stage.Application.IsForDeveloper = true;
            game.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.DevMode);
            game.Host.Run(0.5f);
            game.Host.Tap(game.Canvas.All<Field>().ElementAt(field));
            // Quotes, an umlaut and a backslash in the name must come through unharmed on both the
            // export and the import.
            game.Host.Type("my \"best\" sävé\\");
            game.Host.Tap(game.Canvas.All<Button>().Single(found => found.Text == button));
            game.Host.Run(0.5f);
        }
    }

    [Fact]
    public void Only_developers_can_replace_their_game_by_another()
    {
        var game = new OnlineGame(server);

        game.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.DevMode);

        Assert.Empty(game.Canvas.All<Field>());
    }

    [Theory]
    [InlineData("dead", 0, null)]
    [InlineData("silent", 0, "Request timeout")]
    [InlineData("500", 500, null)]
    [InlineData("garbage", -1, "Failed to unzip save")]
    [InlineData("unknown name", 404, null)]
    [InlineData("empty", -1, "empty file received")]
    [InlineData("another entry", -1, "Failed to unzip save")]
    [InlineData("swelling", -1, "Failed to unzip save")]
    [InlineData("no save inside", -1, "Failed to store save")]
    public void A_failed_import_changes_nothing(string failure, long code, string? message)
    {
        var game = new OnlineGame(server, files);
        // An unknown name needs no fault: nothing was exported as "save", so the server itself
        // answers 404.
        if (failure != "unknown name")
            server.Faults.Set("/exchange", failure switch
            {
                "empty" => Fault.Body(""),
                "another entry" => Archive("other", 10),
                "swelling" => Archive("main.state", Zipper.MostBytes + 1),
                "no save inside" => Archive("main.state", 10),
                _ => TestServer.FaultOf(failure),
            });

        var reply = game.Host.Await(game.Features.SaveExchange()!.ImportSave("save"));

        // Where no message is given, the reply's own is put in, so that only the code is checked.
        Assert.Equal(new Failure(code, message ?? reply.Message), reply.Failure);
        Assert.False(game.Host.Stage.Application.IsEnding);
        // Plays on and closes after the failure. The next game must find these 1000 seconds, which
        // proves that the old save was kept and can still be written.
        game.Host.Pause(Played);
        game.Host.Close();
        Assert.InRange(new OnlineGame(server, files).Clock.TotalTime, Played, Played + 20);

        // Zips nothing but zeros. Ten of them unpack well but are no save, while MostBytes + 1 is
        // one byte more than may be unpacked.
        Fault Archive(string entry, int bytes) => Fault.Body(new Zipper(entry).Zip(new byte[bytes], game.Clock.ActualTime)!);
    }

    [Theory, MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer)), InlineData("not stored")]
    public void A_failed_export_says_so(string failure)
    {
        var game = new OnlineGame(server);
        // A well-formed answer can still report a failure: status 0 must not pass for success.
        var notStored = Fault.Body("""{"response":{"status":0}}""");
        server.Faults.Set("/exchange", failure == "not stored" ? notStored : TestServer.FaultOf(failure));

        Assert.False(game.Host.Await(game.Features.SaveExchange()!.ExportCurrentSave("save")).Succeeded);
    }

    public void Dispose() => server.Dispose();
}
