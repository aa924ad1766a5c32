using System.Collections.Concurrent;
using System.Text;
using Microsoft.Data.Sqlite;
using Tarrowind.LocalServer.Tests.Clans;

namespace Tarrowind.LocalServer.Tests.Storage;

public sealed class DatabaseTests : IDisposable
{
    private const int PageSize = 4096;

    private readonly string folder = Directory.CreateTempSubdirectory("server-").FullName;

    private ServerSettings WithSamples => new(folder);

    private string DatabaseFile => Path.Combine(folder, "server.db");

    private string CopyFile => $"{DatabaseFile}.copy";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(0.84)]
    [InlineData(0.6)]
    [InlineData(0.3)]
    [InlineData(0)]
    [InlineData(1, 0)]
    [InlineData(1, 1)]
    [InlineData(1, 50)]
    public async Task A_damaged_server_goes_on_with_everybody_who_was_there_at_the_last_copy(double partLeft, int? wrongPage = null)
    {
        var (clan, copied) = await Live();
        var file = await File.ReadAllBytesAsync(DatabaseFile);
        if (wrongPage is { } page)
            new Random(page).NextBytes(file.AsSpan(page * PageSize, PageSize));
        await File.WriteAllBytesAsync(DatabaseFile, file[..(int)(file.Length * partLeft)]);

        await using var server = await ServerUnderTest.Start(WithSamples);

        Assert.Equal(copied, server.Dump());
        await AnswersEveryClansCommand(server, clan);
        // The sample clans aren't created a second time.
        Assert.Empty(server.Host.Query<string>(
            "SELECT title FROM clans JOIN sample_clans ON id = clan_id GROUP BY title HAVING count(*) > 1"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    public async Task Whatever_wrong_bytes_make_of_the_rows_the_server_starts_again_and_opens_every_chat(int seed)
    {
        await Live();
        var random = new Random(seed);
        var file = await File.ReadAllBytesAsync(DatabaseFile);
        // The first page stays intact: it lists the tables.
        for (var wrong = 0; wrong < 100; wrong++)
            file[random.Next(PageSize, file.Length)] = (byte)random.Next(256);
        await File.WriteAllBytesAsync(DatabaseFile, file);

        await using var second = await ServerUnderTest.Start(WithSamples);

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
    public async Task Damage_in_play_stays_out_of_the_hourly_copy_and_the_log_advises_the_start_that_mends_it()
    {
        await Live();
        TestPlayer player;
        var log = new ConcurrentQueue<string>();
        await using (var host = await ServerHost.Start(WithSamples with { Time = new ShortHours(), Log = log.Enqueue }))
        {
            using (var client = new PlainClient(host.Address))
                player = await client.NewPlayer();
            await Until(() => File.ReadAllBytes(CopyFile).AsSpan().IndexOf(Encoding.UTF8.GetBytes(player.Id)) > 0);
            await using (var file = File.Open(DatabaseFile, FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
            {
                // Wipes the second half of the file. The tables' definitions are before it, so only a check finds the damage.
                file.Position = file.Length / 2;
                file.Write(new byte[file.Length - file.Position]);
            }

            await Until(() => log.Any(static line => line.Contains("Start the server again")));

            log.Clear();
            host.Execute("PRAGMA shrink_memory");
            Assert.Throws<SqliteException>(() => host.Query<string>("SELECT data FROM players"));
            Assert.Contains(log, static line => line.Contains("Start the server again"));
        }

        await using var server = await ServerUnderTest.Start(WithSamples);

        Assert.Equal([player.Id], server.Host.Query<string>("SELECT id FROM players ORDER BY number DESC LIMIT 1"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_is_no_database_is_set_aside_and_a_new_one_begun_when_there_is_no_sound_copy(bool hasCopy)
    {
        string[] wrong = hasCopy ? [DatabaseFile, CopyFile] : [DatabaseFile];
        foreach (var (index, file) in wrong.Index())
            await File.WriteAllTextAsync(file, new string('x', 5000 + index));

        await using var server = await ServerUnderTest.Start(WithSamples);

        await server.NewPlayer();
        for (var index = 0; index < wrong.Length; index++)
        {
            Assert.Equal(5000 + index, new FileInfo($"{DatabaseFile}.damaged-{index + 1}").Length);
            Assert.Contains(server.Log, line => line.Contains($"server.db.damaged-{index + 1}"));
        }
    }

    [Fact]
    public async Task A_start_that_was_killed_while_the_copy_took_its_place_is_finished_by_the_next()
    {
        var (_, copied) = await Live();
        await using (await ServerUnderTest.Start(WithSamples with { DataFolder = Path.Combine(folder, "other") }))
            File.Copy(Path.Combine(folder, "other", "server.db-wal"), $"{DatabaseFile}-wal");
        File.Move(DatabaseFile, $"{DatabaseFile}.damaged-1");
        // A half-written file, as the killed start would have left it.
        await File.WriteAllTextAsync($"{DatabaseFile}.new", "SQLite");

        for (var start = 0; start < 2; start++)
        {
            await using var server = await ServerUnderTest.Start(WithSamples);
            Assert.Equal(copied, server.Dump());
            await Until(() => File.Exists(CopyFile));
        }
    }

    [Fact]
    public async Task A_killed_server_whose_log_is_lost_goes_on_with_everybody_who_was_there_at_the_last_copy()
    {
        await using var first = await ServerUnderTest.Start(WithSamples);
        await Until(() => File.Exists(CopyFile));
        var player = await first.NewPlayer();
        var killed = Leave(folder, "server.db", "server.db-wal");
        await using var second = await ServerUnderTest.Start(WithSamples with { DataFolder = killed });
        await Until(() => File.Exists(Path.Combine(killed, "server.db.copy")));

        await using var third = await ServerUnderTest.Start(WithSamples with { DataFolder = Leave(killed, "server.db") });

        Assert.Equal([player.Id], third.Host.Query<string>("SELECT id FROM players ORDER BY number DESC LIMIT 1"));

        // Copies these files as a kill at this moment would leave them.
        static string Leave(string from, params string[] files)
        {
            var to = Directory.CreateDirectory(Path.Combine(from, "killed")).FullName;
            foreach (var file in files)
                File.Copy(Path.Combine(from, file), Path.Combine(to, file));
            return to;
        }
    }

    private static async Task Until(Func<bool> isDone)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        while (!isDone())
            await Task.Delay(10, patience.Token);
    }

    /// <summary>Sends every clans command. All must be answered, if only with a refusal.</summary>
    private static async Task AnswersEveryClansCommand(PlainClient client, TestClan clan)
    {
        const string Commands = """
            clan-user/view clan-user/main-info clan-user/accept-pushes clan-user/update-score clan-user/send-badge
            clan/view clan/top clan/local-top clan/newbies-top clan/get-clans clan/get-players-clans top/get-top
            clan/search-recommend clan/search clan/incoming-players
            clan/get-timeline clan-user/send-message clan-user/send-sticker clan/stick-timeline clan/unstick-timeline
            chat/send chat/send-clan chat/read-all chat/read-region
            clan/get-perks clan/spend-perk clan/reset-perks
            clan-user/request-resource clan-user/give-resource clan-user/check-resource clan-user/grab-resources
            clan-user/battle-info clan-user/battle-top-users clan-user/grab-battle-reward
            clan-user/promote-user clan-user/demote-user clan-user/kick-user clan-user/join-clan
            clan/update clan/delete clan/create clan-user/leave-clan
            """;
        Form members = new(PlainClient.ClanForm())
        {
            ["id"] = clan.Id, ["clan_id"] = clan.Id, ["clan[id]"] = clan.Id, ["user_clan_id"] = clan.Id, ["ids[0]"] = clan.Id,
            ["with_top_reward"] = 1, ["accept"] = 1, ["score"] = 3, ["spheres_count"] = 3, ["badge_id"] = "player_life_time",
            ["level"] = 1, ["country"] = "de", ["type"] = "weekly", ["page"] = 1, ["search"] = "a", ["public"] = 0,
            ["message"] = "Hello", ["sticker_id"] = "winner", ["timeline_id"] = 1, ["perk_id"] = 1, ["resource_type"] = 1,
            ["resource_id"] = 1, ["value"] = 100, ["request_id"] = 1, ["donations[0]"] = 1, ["battle_id"] = 1,
        };
        foreach (var command in Commands.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            await client.Clans(clan.Admin, command, members);
    }

    /// <summary>Runs a server until it has made a copy and one more player has come, then closes it.</summary>
    private async Task<(TestClan Clan, string Copied)> Live()
    {
        TestClan clan;
        await using (var first = await ServerUnderTest.Start(WithSamples))
        {
            clan = await TestClan.Found(first);
            await clan.Say(clan.Admin, "Good morning, w\u00e4ll!");
        }

        File.Delete(CopyFile);
        await using var second = await ServerUnderTest.Start(WithSamples);
        await Until(() => File.Exists(CopyFile));
        var copied = second.Dump();
        await second.NewPlayer();
        return (clan, copied);
    }

    private sealed class ShortHours : TimeProvider
    {
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            base.CreateTimer(callback, state, dueTime / 100_000, period);
    }
}
