/*
 * Checks the server as a host: how it starts and fails to start, survives restarts and a kill,
 * repeats answers for a known command id, injects faults and refuses bad requests. Most tests run
 * the server inside the test process through ServerUnderTest, and two start the real program with
 * dotnet. Tests that need data to outlive a server start several on OnDisk, one after another,
 * each disposed or killed before the next opens the folder. Expected effects are counted in the
 * database through server.Host.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using Tarrowind.LocalServer.Tests.Clans;

namespace Tarrowind.LocalServer.Tests;

public sealed class HostTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("server-").FullName;

    /// <summary>
    /// There are no sample players in these databases, so counts over a whole table see only what
    /// the test has done.
    /// </summary>
    private ServerSettings OnDisk => new(folder) { HasSampleWorld = false };

    private string DatabaseFile => Path.Combine(folder, "server.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task Whatever_keeps_the_server_from_starting_throws_the_same_kind_of_exception()
    {
        // This server must be gone before the list below is tried. It leaves behind a database
        // with a version that is too high, and also the file that serves as an impossible data
        // folder.
        await using (var newer = await ServerUnderTest.Start(OnDisk))
            newer.Host.Execute("PRAGMA user_version = 99");
        await using var running = await ServerUnderTest.Start();

        ServerSettings[] hopeless =
        [
            OnDisk,
            new(DataFolder: DatabaseFile),
            new(null) { Urls = running.Host.Address },
            new(null) { Urls = "nowhere" },
            new(null) { ContentFolder = folder },
        ];
        foreach (var settings in hopeless)
            await Assert.ThrowsAsync<ServerStartException>(() => ServerHost.Start(settings));
        // The database of a newer version isn't treated as damaged.
        Assert.Empty(Directory.GetFiles(folder, "*.damaged-*"));
    }

    [Fact]
    public async Task An_announcement_comes_once_into_the_chat_of_each_clan_also_of_a_new_one()
    {
        TestClan clan;
        await using (var before = await ServerUnderTest.Start(OnDisk))
            clan = await TestClan.Found(before);
        await using var server = await ServerUnderTest.Start(OnDisk with { Announcement = "New castles on Friday!" });

        // The first clan is from before the announcement and the second is founded after it. The
        // old handle still has the client of the stopped server, so a new one is made with the
        // same id and admin.
        foreach (var told in new[] { new TestClan(server, clan.Id, clan.Admin), await TestClan.Found(server) })
        {
            await told.MainInfo(told.Admin);
            var item = Assert.Single((await told.Chat(told.Admin))["timeline"].Items(), static item => (int)item["type"]! == 314);
            Assert.Equal("New castles on Friday!", item["info"].Row("message"));
        }
    }

    [Fact]
    public async Task An_error_in_scheduled_work_is_logged_once_and_makes_no_command_fail()
    {
        await using var server = await ServerUnderTest.Start();
        // From here on each attempt to insert into the calendar fails. Found and View send several
        // commands, and yet a single log entry is expected.
        server.Host.Execute("CREATE TRIGGER broken BEFORE INSERT ON calendar BEGIN SELECT raise(ABORT, 'out of order'); END");

        var clan = await TestClan.Found(server);
        await clan.View();

        Assert.Contains("out of order", Assert.Single(server.Log));
    }

    [Fact]
    public async Task The_fault_with_the_longest_path_comes_first_and_a_lost_reply_still_changes_the_database()
    {
        await using var server = await ServerUnderTest.Start();
        // The faults are set from the shortest path to the longest and must take effect the other
        // way round. Each is used up after one request.
        server.Host.Faults.Set("/", Fault.Status500, times: 1);
        server.Host.Faults.Set("/game", Fault.Dead, times: 1);
        server.Host.Faults.Set("/game/player/create", Fault.LostReply, times: 1);

        // First comes the lost reply, which has created a player, then the dead connection and the
        // status 500, which create none. The count is therefore 1 after each of the three. A null
        // status means that there was no HTTP answer at all.
        foreach (var status in new HttpStatusCode?[] { null, null, HttpStatusCode.InternalServerError })
        {
            Assert.Equal(status, (await Assert.ThrowsAsync<HttpRequestException>(server.NewPlayer)).StatusCode);
            Assert.Equal([1], server.Host.Query<int>("SELECT count(*) FROM players"));
        }

        await server.NewPlayer();
        // Three failed requests and the one that succeeded: those hit by a fault are recorded too.
        Assert.Equal(4, server.Host.Requests.To("/game").Count);
    }

    [Fact]
    public async Task A_command_that_comes_again_with_its_id_has_the_same_answer_and_no_second_effect()
    {
        TestPlayer player;
        await using (var before = await ServerUnderTest.Start(OnDisk))
        {
            before.Http.DefaultRequestHeaders.Add("Idempotency-Key", "first");
            player = await before.NewPlayer();
        }

        await using var server = await ServerUnderTest.Start(OnDisk);
        server.Http.DefaultRequestHeaders.Add("Idempotency-Key", "first");
        // The same player in id and key, though the server was restarted: the answer is kept in
        // the database.
        Assert.Equal(player, await server.NewPlayer());
        server.Advance(days: 2);
        server.Http.DefaultRequestHeaders.Remove("Idempotency-Key");
        Assert.NotEqual(player, await server.NewPlayer());

        // A refused command has had no effect, and may succeed at the next try.
        server.Http.DefaultRequestHeaders.Add("Idempotency-Key", "second");
        var impostor = player with { Key = "wrong" };
        Assert.Equal(ErrorCodes.BadSignature, (await server.Clans(impostor, "clan/create", PlainClient.ClanForm())).Code);
        Assert.Equal(0, (await server.Clans(player, "clan/create", PlainClient.ClanForm())).Code);
        // Only the answer to "second" is left. The refusal wasn't stored, and "first" was
        // forgotten during the two days.
        Assert.Equal([1], server.Host.Query<int>("SELECT count(*) FROM answers"));
    }

    [Fact]
    public async Task A_command_id_brings_its_answer_only_to_the_same_signed_command()
    {
        await using var server = await ServerUnderTest.Start();
        server.Http.DefaultRequestHeaders.Add("Idempotency-Key", "overheard");
        var player = await server.NewPlayer();
        // A correctly signed form whose key is then replaced by a wrong one.
        var forged = PlainClient.Merge(PlainClient.Signed("game", "", []), new() { ["key"] = "guess" });

        Assert.Equal(ErrorCodes.Malformed, (await server.Post("/game/player/create", new Form())).Code);
        Assert.Equal(ErrorCodes.BadSignature, (await server.Post("/game/player/create", forged)).Code);
        // The same command id on another path gets that path's own answer, here an empty list, and
        // not the stored player.
        Assert.Empty((await server.Post("/game/player/getByIds", new Form())).Value["players"].Items());

        // A repeated command is recognised although its signature is new, and perhaps the player's name.
        var clan = await TestClan.Found(server);
        // The first two differ only in signature and sender name and count as one command. The
        // third has other words and is carried out, although the command id is still the same.
        foreach (var (words, randKey) in new[] { ("Hello", "1"), ("Hello", "2"), ("Goodbye", "3") })
            await Say(words, randKey);
        Assert.Equal(["Hello", "Goodbye"], server.Host.Query<string>("SELECT info ->> 'message' FROM items WHERE type = 311"));

        async Task Say(string words, string randKey)
        {
            // Signed by hand, because the test has to choose the rand_key that goes into the hash.
            var key = PlainClient.Md5(clan.Admin.Id + randKey + clan.Admin.Key + PlainClient.Secret("clans"));
            Form form = new() { ["message"] = words, ["sender_nick"] = $"Ann {randKey}", ["rand_key"] = randKey, ["key"] = key };
            Assert.Equal(0, (await clan.Send(clan.Admin, "clan-user/send-message", form)).Code);
        }
    }

    [Theory]
    [InlineData("https://example.com")]
    [InlineData("null")]
    public async Task Web_pages_may_read_but_not_post(string origin)
    {
        await using var server = await ServerUnderTest.Start();
        server.Http.DefaultRequestHeaders.Add("Origin", origin);

        // This throws unless the page is served, so the call is itself the check that reading
        // works.
        await server.Http.GetStringAsync("/pages/game");
        var refusal = await Assert.ThrowsAsync<HttpRequestException>(server.NewPlayer);

        Assert.Equal(HttpStatusCode.Forbidden, refusal.StatusCode);
        Assert.Equal([0], server.Host.Query<int>("SELECT count(*) FROM players"));
    }

    [Theory]
    [InlineData("application/x-www-form-urlencoded", 300_000)]
    [InlineData("application/x-www-form-urlencoded; charset=utf-7", 10)]
    [InlineData("multipart/form-data", 10)]
    [InlineData("multipart/form-data; boundary=x", 10)]
    [InlineData("application/json", 10)]
    public async Task A_body_that_is_no_sound_form_is_refused_in_the_envelope(string type, int length)
    {
        await using var server = await ServerUnderTest.Start();
        // The escapes %ff and %aa give bytes that aren't valid UTF-8. The long body is there for
        // its size, the others for their content type or for not matching it.
        var body = new StringContent($"key=%ff%{new string('a', length)}");
        body.Headers.ContentType = System.Net.Http.Headers.MediaTypeHeaderValue.Parse(type);
        // The client waits for the server's go-ahead before it sends the body, so it can receive
        // the refusal instead of failing in the middle of the upload.
        server.Http.DefaultRequestHeaders.ExpectContinue = true;

        Assert.Equal(ErrorCodes.Malformed, (await server.Post("/game/player/create", body)).Code);
    }

    [Fact]
    public async Task A_server_killed_under_load_loses_no_command_that_it_has_answered()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Tarrowind.LocalServer.dll");
        // Port 0 lets the system choose a free port. The program's first line of output ends with
        // the resulting address, which is read below.
        string[] arguments = [program, "--urls", "http://127.0.0.1:0", "--data", folder, "--empty"];
        using var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var answered = new ConcurrentBag<string>();
        try
        {
            using var client = new PlainClient((await process.StandardOutput.ReadLineAsync())!.Split(' ')[^1]);
            // Each of the eight writers goes on until its connection breaks, so the exception is
            // the expected end.
            await Task.WhenAll(Enumerable.Range(0, 8).Select(writer =>
                Assert.ThrowsAnyAsync<HttpRequestException>(() => WriteUntilKilled(client, writer))));
        }
        finally
        {
            // Also ends the program if something failed before a writer could kill it. The wait
            // makes sure that it has let go of the database.
            process.Kill();
            await process.WaitForExitAsync();
        }

        await using var server = await ServerUnderTest.Start(OnDisk);
        Assert.True(answered.Count >= 300);
        // Checks one direction only: what was answered must be stored. A message that was stored
        // but whose answer got lost in the kill is no error.
        Assert.Empty(answered.Except(server.Host.Query<string>("SELECT info ->> 'message' FROM items WHERE type = 311")));
        Assert.Equal(["ok"], server.Host.Query<string>("PRAGMA integrity_check"));

        async Task WriteUntilKilled(PlainClient client, int writer)
        {
            var player = await client.NewPlayer();
            await client.Clans(player, "clan/create", PlainClient.ClanForm());
            for (var line = 0; line < 10_000; line++)
            {
                var reply = await client.Clans(player, "clan-user/send-message", new() { ["message"] = $"{writer}.{line}" });
                Assert.Equal(0, reply.Code);
                // Noted only after the reply has come, since the promise covers only answered
                // commands.
                answered.Add($"{writer}.{line}");
                // Writers run side by side, so several may get here and the count may end a little
                // above 300.
                if (answered.Count >= 300)
                    process.Kill();
            }
        }
    }

    [Theory]
    [InlineData("--empty --share-saves --force-update --country FR", 0)]
    [InlineData("--country France", 2)]
    [InlineData("--content nowhere", 1)]
    public async Task The_program_listens_until_it_is_told_to_end_or_says_why_it_does_not(string switches, int exitCode)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There is no command that sends a signal.");
        var data = Directory.CreateTempSubdirectory();
        string[] arguments =
        [
            typeof(ServerHost).Assembly.Location, "--urls", "http://127.0.0.1:0", "--data", data.FullName, .. switches.Split(' '),
        ];
        using var server = Process.Start(
            new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;

        // The first line comes when the program listens. If it ends without one, its output closes
        // and the result is null.
        var isListening = await server.StandardOutput.ReadLineAsync() != null;
        if (isListening)
            await Process.Start("sh", ["-c", $"kill {server.Id}"]).WaitForExitAsync();
        // Read to the end before waiting for the exit, because a program that fills the pipe would
        // block and never end.
        var complaint = await server.StandardError.ReadToEndAsync();
        await server.WaitForExitAsync();
        data.Delete(recursive: true);

        // Only the program that listened may return 0. A country that isn't a two-letter code
        // gives 2, and a content folder that doesn't exist gives 1.
        Assert.Equal((exitCode, exitCode == 0), (server.ExitCode, isListening));
        Assert.True(isListening || complaint != "");
    }
}
