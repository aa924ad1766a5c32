/*
 * Launches whole games against a test server and checks the requests they send, the state file and
 * log they leave, and whether they end up online. The constructor of BackendGame already runs the
 * launch, so flags, files and faults meant for it are set on the server beforehand. Two games on
 * the same player folder count as two launches of one installation, because the second reads the
 * state that the first has saved. Where a test looks at a later step alone, it clears the request
 * log before that step.
 */
using System.Formats.Nrbf;
using System.Text;
using Tarrowind.GameCore.Tests.Frame;
using Tarrowind.Vorn;
using Tarrowind.Vorn.Modules.GDPR;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

public sealed class LaunchTests : IDisposable
{
    private const string FirstCheck = "/vorn/firstcheck", VersionCheck = "/vorn/version/check", StateFile = "vorn/state.dic";

    private readonly TestServer server = new();
    private readonly DataFolder player = DataFolder.Temporary();

    /// <summary>
    /// The matrix pairs each path with each fault, 3 x 3 = 9 cases. The paths are in the order in
    /// which a first launch asks for them.
    /// </summary>
    public static MatrixTheoryData<string, string> Failures =>
        new([FirstCheck, VersionCheck, RemoteFilesTests.Archive], ["dead", "silent", "500"]);

    [Fact]
    public void Only_the_first_launch_announces_itself()
    {
        // 5,000,000,000 is more than an int can hold (2,147,483,647), so a narrower type anywhere
        // on the way would spoil the timestamp.
        server.Services.Backend.Flags = new() { NeedAppInfo = true, IsProduction = true, TimeRatingReset = 5_000_000_000 };
        var game = new BackendGame(server, player);
        game.Host.Close();
        new BackendGame(server, player).Host.Close();

        Assert.Equal((true, true, 5_000_000_000), (game.Vorn.RatingEnabled, game.Vorn.IsProduction, game.Vorn.DayXTimestamp));
        // Two launches, but a single first check, whose one member is the version of the client.
        Assert.Equal(["vorn_version"], Assert.Single(server.Requests.To(FirstCheck)).Members.Keys);
        var checks = server.Requests.To(VersionCheck);
        // The names are joined to one string, so their order is checked as well as their presence.
        Assert.Equal("first force_files ver player_group vorn_version vorn_key app_id udid res rev and mods",
            string.Join(' ', checks[0].Members.Keys));
        // The member "first" is "1" at the first launch and left out at the second, where the
        // lookup gives null.
        Assert.Equal([("1", "fic"), (null, "fic")], checks.Select(check => (check["first"], check["mods"])));
        Assert.Equal("bulwarth", server.Requests.To("/vorn/appcheck")[0]["app_url"]);
    }

    [Theory]
    [MemberData(nameof(Failures))]
    [InlineData(FirstCheck, "garbage")]
    [InlineData(VersionCheck, "garbage")]
    [InlineData(VersionCheck, "refusal")]
    public void A_failing_backend_leaves_the_game_offline_with_its_own_files(string command, string fault)
    {
        server.Faults.Set(command, TestServer.FaultOf(fault));

        var game = new BackendGame(server);

        Assert.True(game.IsStarted);
        Assert.True(game.Vorn.NoInternetConection);
        // The request that failed is the last one under "/vorn", so the launch asks for nothing
        // more after a failure.
        Assert.Equal(command, server.Requests.To("/vorn")[^1].Path);
        // The client has no downloaded file to give, while the feature above it still finds a text
        // under the same name among the game's own files.
        Assert.Null(game.Vorn.GetFile("core_defaults.json"));
        Assert.NotEmpty(KRGC.Features.VornFiles().TextByName("core_defaults.json"));
    }

    /// <summary>
    /// No address at all, no host, a port above the highest possible 65535, and a scheme that is
    /// not for the web.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("http://")]
    [InlineData("http://127.0.0.1:99999/files.zip")]
    [InlineData("file:///files.zip")]
    public void An_archive_at_no_usable_address_is_a_failed_download(string address)
    {
        // With two dollar signs, double braces enclose a value and single ones are plain text. The
        // spaces between the closing braces are needed, because two in a row would not compile.
        server.Faults.Set(VersionCheck, Fault.Body($$"""{"response":{"q":{"files":{"version":1,"zip":"{{address}}"} } } }"""));

        var game = new BackendGame(server);

        Assert.True(game.IsStarted);
        Assert.True(game.Vorn.NoInternetConection);
    }

    [Theory]
    [InlineData(VersionCheck, 5)]
    [InlineData(RemoteFilesTests.Archive, 65)]
    public void A_backend_that_sends_far_too_much_is_like_none(string command, int megabytes)
    {
        var answer = new byte[megabytes << 20];
        // Spaces after a JSON object are allowed, so the reply to the version check stays well
        // formed. A later test shows that this same short body is accepted, which leaves the size
        // as the reason for the failure.
        answer.AsSpan().Fill((byte)' ');
        """{"response":{}}"""u8.CopyTo(answer);
        server.Faults.Set(command, Fault.Body(answer));

        var game = new BackendGame(server);

        Assert.True(game.IsStarted);
        Assert.True(game.Vorn.NoInternetConection);
    }

    [Fact]
    public void The_game_starts_although_the_folder_of_the_client_cannot_be_written()
    {
        // A file called "vorn" stands where the client needs a folder of that name, so
        // vorn/state.dic cannot be written.
        player.Write("vorn", "a file in the way"u8);

        var game = new BackendGame(server, player);
        game.Host.Close();

        Assert.True(game.IsStarted);
    }

    [Fact]
    public void A_game_that_must_be_online_asks_to_try_again_and_then_has_one_client()
    {
        // Only the first check fails. With WorkWithoutInternet switched off that is enough to hold
        // the start, and the retry then succeeds.
        server.Faults.Set(VersionCheck, Fault.Status500, times: 1);
        var game = new BackendGame(server,
            settings: new Configuration { WorkWithoutInternet = false, VersionCheckOnResume = true });
        Assert.False(game.IsStarted);

        game.Tap(Texts.KrgcInitErrorBtn);
        game.RunUntil(() => game.IsStarted);
        server.Faults.Set(VersionCheck, Fault.Body("""{"response":{}}"""));
        // Clearing the log leaves the check sent at the resume as the one to be counted.
        server.Requests.Clear();
        game.Host.Pause(1);

        // The made-up reply has no flags, which switches rating off: this shows that the reply has arrived.
        game.RunUntil(() => !game.Vorn.RatingEnabled);
        // If the client of the failed attempt were still alive, it would react to the resume as
        // well and there would be two checks.
        Assert.Single(server.Requests.To(VersionCheck));
    }

    [Fact]
    public void A_forced_update_stops_the_game_at_its_alert()
    {
        server.Services.Backend.Flags = new() { NeedForcedUpdate = true };
        var game = new BackendGame(server);

        game.Tap(Texts.KrgcUiUpdateButton);
        // Neither the tap on the update button, nor Escape, nor three more seconds may carry the
        // launch past the alert.
        game.Host.PressKey(Key.Escape);
        game.Host.Run(3);

        Assert.False(game.IsStarted);
        Assert.Contains(Texts.KrgcUiUpdateTitle, game.Alerts);
        Assert.Single(game.Host.Opened);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_update_service_that_throws_or_is_silent_lets_the_game_start(bool throws)
    {
        server.Services.Backend.Flags = new() { NeedForcedUpdate = true };

        // The flag is the one that stops the game in the test above. Without an answer from the
        // update service it must not do so.
        var game = new BackendGame(server,
            machine: stage => stage.Platform.AppUpdates = Services.BrokenServicesTests.Broken.Of<IAppUpdates>(throws));

        Assert.True(game.IsStarted);
    }

    [Fact]
    public void The_state_file_is_an_object_graph_with_an_entry_for_each_part()
    {
        new BackendGame(server, player).Host.Close();

        // The decoder reads the records without creating the types named in them, so the test sees
        // the layout of the file itself.
        var list = NrbfDecoder.DecodeClassRecord(new MemoryStream(player.Read(StateFile)!)).GetClassRecord("saves")!;
        // The entries come from the backing array of the list, not from the list, so a spare slot
        // would turn up here as null.
        var entries = ((SZArrayRecord<SerializationRecord>)list.GetArrayRecord("_items")!).GetArray().Cast<ClassRecord>();
        Assert.Equal(["state", "files_state", "purchases_state", "codes_state"], entries.Select(entry => entry.GetString("key")));
    }

    /// <summary>
    /// Another assembly version changes nothing. Another number for the files keeps the state but
    /// costs one download. A foreign type name, or a file that has lost its bytes of value 5, makes
    /// the state worthless: the launch counts as the first and downloads again. The first three
    /// replacements are as long as what they replace, so the lengths stored in the file stay right.
    /// </summary>
    [Theory]
    [InlineData("Version=0.0.0.0", "Version=7.1.0.0", 0, 0)]
    [InlineData("\"version\":1,", "\"version\":2,", 0, 1)]
    [InlineData("Saving.SaveState", "Danger.SaveState", 1, 1)]
    [InlineData("\u0005", "", 1, 1)]
    public void A_state_file_that_cannot_be_trusted_is_like_none(string found, string put, int firstChecks, int downloads)
    {
        new BackendGame(server, player).Host.Close();
        // Latin-1 turns each byte into one character and back, so the binary file survives the
        // replacement except where it is meant to change.
        player.Write(StateFile, Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(player.Read(StateFile)!).Replace(found, put)));
        server.Requests.Clear();

        Assert.True(new BackendGame(server, player).IsStarted);
        Assert.Equal(firstChecks, server.Requests.To(FirstCheck).Count);
        Assert.Equal(downloads, server.Requests.To(RemoteFilesTests.Archive).Count);
    }

    [Theory]
    [InlineData("p1")]
    [InlineData(null)]
    public void The_backend_accepts_the_signature_of_an_agreement_and_knows_a_second_one(string? playerId)
    {
        var game = new BackendGame(server);

        // The elements are evaluated from left to right, so the first signature is the new one and
        // the second repeats it. A player without an id goes the same way.
        Assert.Equal([GDPRStatus.Success, GDPRStatus.Duplicate], [SignUp(game, playerId).Value, SignUp(game, playerId).Value]);
    }

    /// <summary>
    /// Rows without a bound fit everybody, and of those that fit the last one counts. For 10 and 12
    /// days rows 1, 4 and 2 fit, and id 2 gives MEANIE. For 4.99 and 5 days row 2 needs 10 days, so
    /// id 4 gives MINNOW, as a price equal to the bound is enough. With 2 days, or a price of 3,
    /// only the first row is left.
    /// </summary>
    [Theory]
    [InlineData(10, 12, PurchaserType.MEANIE)]
    [InlineData(4.99, 5, PurchaserType.MINNOW)]
    [InlineData(10, 2, PurchaserType.NEWBIE)]
    [InlineData(3, 5, PurchaserType.NEWBIE)]
    public void The_last_row_that_fits_gives_the_purchaser_type(double dearest, int days, PurchaserType expected)
    {
        server.Services.Files.Replace("vorn_defaults.json", """
            {"purchasers":[{"id":1},{"id":4,"min_purchase":4.99,"min_days":3},{"id":2,"min_days":10}]}
            """);
        // This first game brings the changed table into the player's folder, so that the next one
        // starts with it.
        new BackendGame(server, player).Host.Close();
        var game = new BackendGame(server, player);

        // Invariant formatting writes 4.99 with a point in any culture. A decimal comma would
        // break the JSON.
        game.Vorn.PrepareFromSave(JSONNode.Parse(FormattableString.Invariant($$"""{"max_purchased_price":{{dearest}}}""")));
        // A save without data must not wipe out the price that was just read. The MINNOW case
        // depends on it.
        game.Vorn.PrepareFromSave(JSONNode.Null());
        // The extra minute takes the clock past the full number of days, so the result does not
        // hang on a boundary.
        game.Host.Pause(days * 86_400 + 60);
        game.Host.Run(1);

        Assert.Equal(expected, game.Vorn.GetPurchaserType());
    }

    [Fact]
    public void The_verbose_log_has_no_key_and_no_code()
    {
        using var log = new HeardLog();
        var game = new BackendGame(server, settings: new Configuration { VerboseLogging = true });
        SignUp(game, "p1");
        game.Vorn.SubscribeForBonusData(new CodeReceiver());
        game.Host.Await(game.Vorn.RequestCode("GOLDRUSH"));

        var keys = server.Config.Deployment;
        var sent = server.Requests.To("/vorn/privacy/agreement")[0];
        // The log must mention the request. Otherwise an empty log would pass the checks below
        // without proving anything.
        Assert.Contains("code/use", log.ToString());
        // The key and the udid are taken from the request as it was sent, so the values searched
        // for are those that really went out.
        Assert.All([keys.VornApiKey, keys.VornSecret, keys.VornSalt, sent["key"]!, sent["udid"]!, "GOLDRUSH"],
            secret => Assert.DoesNotContain(secret, log.ToString()));
    }

    [Fact]
    public void The_verbose_log_tells_the_start_step_by_step()
    {
        string[] first =
        [
            "Manager initializing...", "SaveManager initializing ...", "Trying to load state file...", "Save State initialized",
            "Can't find state file. New state created", "SaveManager initialized.", "Loading General State", "Loading modules...",
            "Creating files module...", "Files module created.", "Creating Purchases module...", "Purchases module created.",
            "Codes module created.", "GDPR module created.", "Modules loaded.", "General State loaded", "Save State cleaned",
            "Manager initialized.", "Processing first launch stuff...", "First launch processed.", "Processing launch stuff...",
            "Processing additional info.", "Start downloading next archive...",
            "Files module start processing received archive...", "Encrypt files finished", "Trying to save state", "State saved",
        ];
        var settings = new Configuration { VerboseLogging = true };
        using var log = new HeardLog();

        new BackendGame(server, player, settings);
        // Lines that are not in the list are dropped before the comparison. New log lines do no
        // harm, but a listed one that is missing, repeated or out of order does.
        Assert.Equal(first, log.Lines.Select(static line => line.Replace("Vorn:: ", "")).Where(first.Contains));

        // The second launch in the same folder finds the state and the files of the first, and
        // logs that it has read and checked them.
        new BackendGame(server, player, settings);
        Assert.Contains("Vorn:: Save State deserialized", log.Lines);
        Assert.Contains(log.Lines, static line => line.StartsWith("Vorn:: vorn: ") && line.EndsWith(" | is valid"));
    }

    [Fact]
    public void Without_an_API_key_the_log_says_why_the_game_is_offline()
    {
        using var log = new HeardLog();

        // An empty object in place of the keys leaves the client without an API key.
        var game = new BackendGame(server, keys: JSONNode.Object());

        Assert.True(game.IsStarted);
        Assert.True(game.Vorn.NoInternetConection);
        Assert.Contains("Vorn Feature: There is no apiKey provided at.", log.Lines);
    }

    public void Dispose() => server.Dispose();

    private static Reply<GDPRStatus> SignUp(BackendGame game, string? playerId) =>
        game.Host.Await(game.Vorn.SignUpPrivacyPolicy(playerId, "DE"));
}
