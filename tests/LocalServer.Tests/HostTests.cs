using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Text;
using Microsoft.Data.Sqlite;
using Tarrowind.LocalServer.Tests.Clans;

namespace Tarrowind.LocalServer.Tests;

public sealed class HostTests : IDisposable
{
    private const int PageSize = 4096;

    private readonly string folder = Directory.CreateTempSubdirectory("server-").FullName;

    private ServerSettings OnDisk => new(folder) { HasSampleWorld = false };

    private string DatabaseFile => Path.Combine(folder, "server.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_file_that_is_no_database_is_set_aside()
    {
        await File.WriteAllTextAsync(DatabaseFile, new string('x', 5000));

        await using var server = await ServerUnderTest.Start(OnDisk);

        await server.NewPlayer();
        Assert.Equal(5000, new FileInfo($"{DatabaseFile}.damaged-1").Length);
    }

    [Fact]
    public async Task In_place_of_a_damaged_file_that_somebody_has_deleted_a_new_one_is_begun()
    {
        await File.WriteAllTextAsync($"{DatabaseFile}-is-damaged", "");

        await using var server = await ServerUnderTest.Start(OnDisk);

        await server.NewPlayer();
        Assert.False(File.Exists($"{DatabaseFile}-is-damaged"));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public async Task Damage_that_only_a_command_finds_is_set_aside_at_the_next_start_which_keeps_readable_tables(
        int page, bool isIndex)
    {
        TestPlayer player;
        await using (var first = await ServerUnderTest.Start(OnDisk))
            player = await first.NewPlayer();
        Damage(page);
        await using (var second = await ServerUnderTest.Start(OnDisk))
            await Assert.ThrowsAsync<HttpRequestException>(second.NewPlayer);

        await using var third = await ServerUnderTest.Start(OnDisk);

        await third.NewPlayer();
        Assert.True(File.Exists($"{DatabaseFile}.damaged-1"));
        var known = await third.Post("/game/player/getByIds", new Form { ["player_ids[0]"] = player.Id });
        Assert.Equal(isIndex ? 1 : 0, known.Value["players"].Items().Count());
    }

    [Fact]
    public async Task Of_a_table_with_a_damaged_page_all_rows_on_both_sides_are_kept()
    {
        const string Players = "SELECT number FROM players", Badges = "SELECT level FROM player_badges";
        await using (var first = await ServerUnderTest.Start(OnDisk))
        {
            first.Host.Execute(
                """
                INSERT INTO players (number, id, private_key, registered)
                    WITH numbers (n) AS (VALUES (1) UNION ALL SELECT n + 1 FROM numbers WHERE n < 1000)
                    SELECT n, printf('%04d', n), printf('key %04d', n), 0 FROM numbers;
                INSERT INTO player_badges SELECT id, 'badge ' || id, number FROM players
                """);
        }

        DamagePageWith("key 0400");
        DamagePageWith("badge 0800");
        await using (var second = await ServerUnderTest.Start(OnDisk))
            Assert.Throws<SqliteException>(() => second.Host.Query<int>("SELECT registered FROM players"));

        await using var third = await ServerUnderTest.Start(OnDisk);

        var (players, badges) = (third.Host.Query<int>(Players), third.Host.Query<int>(Badges));
        Assert.Equal((1, 1000, 1, 1000), (players.Min(), players.Max(), badges.Min(), badges.Max()));
        Assert.InRange(players.Count, 800, 999);
        Assert.DoesNotContain(400, players);
        // A badge of a lost player is lost as well.
        Assert.InRange(players.Except(badges).Count(), 1, 200);
        Assert.Empty(badges.Except(players));
        Assert.Contains(third.Log, line => line.Contains($"table players only {players.Count} rows"));

        void DamagePageWith(string text)
        {
            var bytes = File.ReadAllBytes(DatabaseFile);
            Damage(bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) / PageSize + 1);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(10)]
    [InlineData(30)]
    [InlineData(50)]
    [InlineData(70)]
    public async Task Of_a_file_that_was_cut_short_all_is_kept_that_still_stands_in_it(int percentLost)
    {
        const string Players = "SELECT private_key || id || score || data FROM players WHERE private_key LIKE 'key %'";
        string whole;
        List<string> players;
        await using (var first = await ServerUnderTest.Start(new ServerSettings(folder)))
        {
            var clan = await TestClan.Found(first);
            await clan.Say(clan.Admin, "Good morning, w\u00e4ll!");
            // Not in the order of their numbers, so that neighbours in the table lie far apart in the file.
            first.Host.Execute(
                """
                INSERT INTO players (number, id, private_key, registered, score, data)
                    WITH numbers (n) AS (VALUES (1) UNION ALL SELECT n + 1 FROM numbers WHERE n < 2000)
                    SELECT 1000 + n * 1009 % 2003, n, printf('key %04d', n), -n * 100000, n / 4.0,
                        json_quote(hex(zeroblob(iif(n = 7, 30000, n % 100 * 3)))) FROM numbers;
                INSERT INTO members (player_id, clan_id, role, joined, last_online, score)
                    SELECT id, 1, 1, 0, 0, score FROM players WHERE private_key LIKE 'key %' ORDER BY number;
                UPDATE clans SET (member_count, score) =
                    (SELECT count(*), total(score) FROM members WHERE clan_id = clans.id AND role > 0)
                """);
        }

        // As a kill leaves it: the last change stands only in the log beside the file.
        await using (var killed = await ServerUnderTest.Start(new ServerSettings(folder)))
        {
            killed.Host.Execute("UPDATE players SET nick = 'Last' WHERE number = 1001");
            whole = killed.Dump();
            players = killed.Host.Query<string>(Players);
            File.Copy(DatabaseFile, Path.Combine(folder, "file"));
            File.Copy($"{DatabaseFile}-wal", Path.Combine(folder, "log"));
        }

        File.Move(Path.Combine(folder, "log"), $"{DatabaseFile}-wal");
        var file = await File.ReadAllBytesAsync(Path.Combine(folder, "file"));
        file = file[..(int)(file.Length * (100L - percentLost) / 100)];
        await File.WriteAllBytesAsync(DatabaseFile, file);
        await File.WriteAllTextAsync($"{DatabaseFile}-is-damaged", "");
        var standing = players.Count(player => file.AsSpan().IndexOf(Encoding.UTF8.GetBytes(player[..8])) > 0);

        await using var second = await ServerUnderTest.Start(new ServerSettings(folder));

        var kept = second.Host.Query<string>(Players);
        Assert.Empty(kept.Except(players));
        Assert.InRange(kept.Count, standing * 9 / 10, standing);
        Assert.Equal([1001], second.Host.Query<int>("SELECT number FROM players WHERE nick = 'Last'"));
        Assert.Equal(percentLost == 0, second.Dump() == whole);
        Assert.Equal(["ok"], second.Host.Query<string>("PRAGMA integrity_check"));
        Assert.Empty(second.Host.Query<long>(
            """
            SELECT id FROM clans WHERE NOT is_deleted
                AND (member_count, 1) != (SELECT count(*), sum(role = 3) FROM members WHERE clan_id = id AND role > 0)
            """));
        Assert.Equal(0, (await (await TestClan.Found(second)).Join(await second.NewPlayer())).Code);
    }

    [Theory]
    [InlineData(0.65, 1)]
    [InlineData(0.001, 0)]
    public async Task Of_a_young_server_too_whose_list_of_tables_is_cut_itself(double partLeft, int playersLeft)
    {
        await using (var first = await ServerUnderTest.Start(OnDisk))
            await first.NewPlayer();
        await using (var file = File.OpenWrite(DatabaseFile))
            file.SetLength((long)(file.Length * partLeft));
        await File.WriteAllTextAsync($"{DatabaseFile}-wal", "");

        await using var second = await ServerUnderTest.Start(OnDisk);

        Assert.Equal(playersLeft, second.Host.Query<int>("SELECT number FROM players").Count);
        await second.NewPlayer();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    public async Task Whatever_wrong_bytes_make_of_the_rows_the_server_starts_again_and_opens_every_chat(int seed)
    {
        await using (var first = await ServerUnderTest.Start(new ServerSettings(folder)))
            await TestClan.Found(first);
        var (random, file) = (new Random(seed), await File.ReadAllBytesAsync(DatabaseFile));
        // The first page lists the tables.
        for (var wrong = 0; wrong < 100; wrong++)
            file[random.Next(PageSize, file.Length)] = (byte)random.Next(256);
        await File.WriteAllBytesAsync(DatabaseFile, file);
        await File.WriteAllTextAsync($"{DatabaseFile}-is-damaged", "");

        await using var second = await ServerUnderTest.Start(new ServerSettings(folder));

        var leaders = second.Host.Query<(string Clan, string Id, string Key)>(
            "SELECT clan_id, id, private_key FROM members JOIN players ON id = player_id WHERE role = 3");
        Assert.NotEmpty(leaders);
        foreach (var (id, player, key) in leaders)
        {
            var clan = new TestClan(second, id, new TestPlayer(player, key));
            await clan.View();
            await clan.Chat(clan.Admin);
        }
    }

    [Fact]
    public async Task After_a_loss_nothing_new_takes_the_place_of_what_is_gone()
    {
        TestClan kept;
        await using (var first = await ServerUnderTest.Start(OnDisk))
        {
            kept = await TestClan.Found(first);
            var lost = await TestClan.Found(first);
            await lost.Say(lost.Admin, "Our secret");
            await kept.Say(kept.Admin, "Good morning");
            var pinned = await kept.NewestItem(kept.Admin);
            Assert.Equal(0, (await kept.Send(kept.Admin, "clan/stick-timeline", new() { ["timeline_id"] = pinned.Row("id") })).Code);
        }

        await using (var file = new SqliteConnection($"Data Source={DatabaseFile};Foreign Keys=False;Pooling=False"))
        {
            file.Open();
            using var loss = file.CreateCommand();
            loss.CommandText = "DELETE FROM clans WHERE id = 2; DELETE FROM items WHERE info LIKE '%Good morning%'";
            Assert.Equal(2, loss.ExecuteNonQuery());
        }

        await File.WriteAllTextAsync($"{DatabaseFile}-is-damaged", "");

        await using var second = await ServerUnderTest.Start(OnDisk);

        kept = new TestClan(second, kept.Id, kept.Admin);
        await kept.Add();
        Assert.Equal("1", (await kept.MainInfo(kept.Admin)).Row("unread"));
        Assert.Equal([0L], second.Host.Query<long>("SELECT pinned_item FROM clans WHERE id = 1"));
        var next = await TestClan.Found(second);
        Assert.DoesNotContain("secret", (await next.Chat(next.Admin)).ToJsonString());
    }

    [Fact]
    public async Task A_repair_that_was_killed_before_its_last_step_is_finished_by_the_next_start()
    {
        TestPlayer player;
        await using (var damaged = await ServerUnderTest.Start(OnDisk))
        {
            await damaged.NewPlayer();
            // What a killed server leaves beside its file belongs to that file alone.
            File.Copy($"{DatabaseFile}-wal", Path.Combine(folder, "log"));
        }

        File.Move(DatabaseFile, $"{DatabaseFile}.damaged-1");
        await using (var repaired = await ServerUnderTest.Start(OnDisk))
            player = await repaired.NewPlayer();
        File.Move(DatabaseFile, $"{DatabaseFile}.new");
        File.Move(Path.Combine(folder, "log"), $"{DatabaseFile}-wal");
        await File.WriteAllTextAsync($"{DatabaseFile}-is-damaged", "");

        for (var start = 0; start < 2; start++)
        {
            await using var server = await ServerUnderTest.Start(OnDisk);
            Assert.Equal([player.Id], server.Host.Query<string>("SELECT id FROM players"));
        }

        Assert.Equal(
            ["server.db", "server.db.damaged-1", "server.db.damaged-1-wal"],
            Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }

    [Fact]
    public async Task What_keeps_it_from_starting_is_one_kind_of_exception()
    {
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
    }

    [Fact]
    public async Task An_announcement_comes_once_into_the_chat_of_each_clan_also_of_a_new_one()
    {
        TestClan clan;
        await using (var before = await ServerUnderTest.Start(OnDisk))
            clan = await TestClan.Found(before);
        await using var server = await ServerUnderTest.Start(OnDisk with { Announcement = "New castles on Friday!" });

        foreach (var told in new[] { new TestClan(server, clan.Id, clan.Admin), await TestClan.Found(server) })
        {
            await told.MainInfo(told.Admin);
            var item = Assert.Single((await told.Chat(told.Admin))["timeline"].Items(), static item => (int)item["type"]! == 314);
            Assert.Equal("New castles on Friday!", item["info"].Row("message"));
        }
    }

    [Fact]
    public async Task Faults_meet_the_longest_path_as_often_as_asked_and_a_lost_reply_has_had_its_effect()
    {
        await using var server = await ServerUnderTest.Start();
        server.Host.Faults.Set("/", Fault.Status500, times: 1);
        server.Host.Faults.Set("/game", Fault.Dead, times: 1);
        server.Host.Faults.Set("/game/player/create", Fault.LostReply, times: 1);

        foreach (var status in new HttpStatusCode?[] { null, null, HttpStatusCode.InternalServerError })
        {
            Assert.Equal(status, (await Assert.ThrowsAsync<HttpRequestException>(server.NewPlayer)).StatusCode);
            Assert.Equal([1], server.Host.Query<int>("SELECT count(*) FROM players"));
        }

        await server.NewPlayer();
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
        Assert.Equal(player, await server.NewPlayer());
        server.Advance(days: 2);
        server.Http.DefaultRequestHeaders.Remove("Idempotency-Key");
        Assert.NotEqual(player, await server.NewPlayer());

        // A refusal has had no effect, and the next try may do better.
        server.Http.DefaultRequestHeaders.Add("Idempotency-Key", "second");
        var impostor = player with { Key = "wrong" };
        Assert.Equal(ErrorCodes.BadSignature, (await server.Clans(impostor, "clan/create", PlainClient.ClanForm())).Code);
        Assert.Equal(0, (await server.Clans(player, "clan/create", PlainClient.ClanForm())).Code);
        Assert.Equal([1], server.Host.Query<int>("SELECT count(*) FROM answers"));
    }

    [Fact]
    public async Task A_command_id_brings_its_answer_only_to_the_same_signed_command()
    {
        await using var server = await ServerUnderTest.Start();
        server.Http.DefaultRequestHeaders.Add("Idempotency-Key", "overheard");
        var player = await server.NewPlayer();
        var forged = PlainClient.Merge(PlainClient.Signed("game", "", []), new() { ["key"] = "guess" });

        Assert.Equal(ErrorCodes.Malformed, (await server.Post("/game/player/create", new Form())).Code);
        Assert.Equal(ErrorCodes.BadSignature, (await server.Post("/game/player/create", forged)).Code);
        Assert.Empty((await server.Post("/game/player/getByIds", new Form())).Value["players"].Items());

        // Sent again it is signed anew, and still the same command.
        var clan = await TestClan.Found(server);
        foreach (var (words, randKey) in new[] { ("Hello", "1"), ("Hello", "2"), ("Goodbye", "3") })
            await Say(words, randKey);
        Assert.Equal(["Hello", "Goodbye"], server.Host.Query<string>("SELECT info ->> 'message' FROM items WHERE type = 311"));

        async Task Say(string words, string randKey)
        {
            var key = PlainClient.Md5(clan.Admin.Id + randKey + clan.Admin.Key + PlainClient.Secret("clans"));
            Form form = new() { ["message"] = words, ["rand_key"] = randKey, ["key"] = key };
            Assert.Equal(0, (await clan.Send(clan.Admin, "clan-user/send-message", form)).Code);
        }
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
        var body = new StringContent($"key=%ff%{new string('a', length)}");
        body.Headers.ContentType = System.Net.Http.Headers.MediaTypeHeaderValue.Parse(type);
        server.Http.DefaultRequestHeaders.ExpectContinue = true;

        Assert.Equal(ErrorCodes.Malformed, (await server.Post("/game/player/create", body)).Code);
    }

    [Fact]
    public async Task Killed_under_load_it_has_lost_no_command_that_it_answered()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Tarrowind.LocalServer.dll");
        string[] arguments = [program, "--urls", "http://127.0.0.1:0", "--data", folder, "--empty"];
        using var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var answered = new ConcurrentBag<string>();
        try
        {
            using var client = new PlainClient((await process.StandardOutput.ReadLineAsync())!.Split(' ')[^1]);
            await Task.WhenAll(Enumerable.Range(0, 8).Select(writer =>
                Assert.ThrowsAnyAsync<HttpRequestException>(() => WriteUntilKilled(client, writer))));
        }
        finally
        {
            process.Kill();
            await process.WaitForExitAsync();
        }

        await using var server = await ServerUnderTest.Start(OnDisk);
        Assert.True(answered.Count >= 300);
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
                answered.Add($"{writer}.{line}");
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

        var isListening = await server.StandardOutput.ReadLineAsync() != null;
        if (isListening)
            await Process.Start("sh", ["-c", $"kill {server.Id}"]).WaitForExitAsync();
        var complaint = await server.StandardError.ReadToEndAsync();
        await server.WaitForExitAsync();
        data.Delete(recursive: true);

        Assert.Equal((exitCode, exitCode == 0), (server.ExitCode, isListening));
        Assert.True(isListening || complaint != "");
    }

    /// <param name="page">Counted from 1, as SQLite does.</param>
    private void Damage(int page)
    {
        using var file = File.OpenWrite(DatabaseFile);
        file.Position = (page - 1) * PageSize;
        file.Write([.. Enumerable.Repeat((byte)0xAB, PageSize)]);
    }
}
