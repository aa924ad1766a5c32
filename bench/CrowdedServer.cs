/*
 * Starts a local server in a temporary folder and fills its database with one SQL script, so that
 * commands can be measured against a large world. The object is also the server's clock: whoever
 * sets Now moves the server's time. Player gives the identity of a filled-in player by clan and
 * seat, using the same numbering as the script. Dispose stops the server and deletes its folder.
 */
using Tarrowind.LocalServer;
using Tarrowind.LocalServer.Tests;

namespace Tarrowind.Bench;

/// <summary>A server on disk with 100,000 players in 5,000 clans, and a million messages, a tenth of them global.</summary>
internal sealed class CrowdedServer : TimeProvider, IDisposable
{
    public const int Clans = 5000, Seats = 20;

    /// <summary>The last player of each clan is only an applicant. Seat 0 is the administrator.</summary>
    public const int ApplicantSeat = Seats - 1;

    /// <summary>
    /// Everything derives from a row number n. Player n sits in clan n / 20 + 1 at seat n % 20, so
    /// player 45 has seat 5 of clan 3. Seat 0 gets role 3 and the last seat role 0, which is why
    /// member_count is one less than Seats and the score sums only roles above 0. Messages below
    /// 900,000 go round the clans and the rest to clan 0. Their senders are administrators: message
    /// 7 goes to clan 8 and comes from p140.
    /// </summary>
    private const string Fill = """
        CREATE TEMP TABLE numbers AS
            WITH RECURSIVE counted (n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM counted WHERE n < 999999)
            SELECT n, substr('defresitbrjpnlsedkfi', n % 10 * 2 + 1, 2) AS country FROM counted;
        INSERT INTO players (id, private_key, registered, nick, country, score, weekly_score, daily_score, updated_day)
            SELECT 'p' || n, 'key' || n, @now, 'Player ' || n, country, n * 7919 % 200, n % 17, n % 5, @now / 86400
            FROM numbers WHERE n < @Clans * @Seats;
        INSERT INTO clans (id, tag, created, title, search_title, icon, country, member_count, daily_gain, weekly_gain, spheres)
            SELECT n + 1, 'T' || n, @now, 'Clan ' || n, 'clan ' || n, '{"t":0,"id":1}', country, @Seats - 1, n % 50, n % 300, 500
            FROM numbers WHERE n < @Clans;
        INSERT INTO members (player_id, clan_id, role, joined, last_online, score)
            SELECT 'p' || n, n / @Seats + 1, CASE n % @Seats WHEN 0 THEN 3 WHEN @Seats - 1 THEN 0 ELSE 1 END, @now, @now,
                n * n % 199
            FROM numbers WHERE n < @Clans * @Seats;
        UPDATE clans SET score = (SELECT total(score) FROM members WHERE clan_id = id AND role > 0);
        INSERT INTO items (clan_id, player_id, date, type, info, country)
            SELECT iif(n < 900000, n % @Clans + 1, 0), 'p' || (n % @Clans * @Seats), @now, iif(n < 900000, 311, 301),
                '{"message":"Finally beat the boss that had me stuck all week!"}', iif(n < 900000, '', country)
            FROM numbers;
        DROP TABLE numbers
        """;

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("bulwarth-bench-");

    public CrowdedServer()
    {
        // The server takes its time from this object before the constructor ends. That works
        // because Now, like the folder, is set by its initializer, which runs before this body.
        var settings = new ServerSettings(folder.FullName) { HasSampleWorld = false, Time = this, Log = Console.Error.WriteLine };
        Host = ServerHost.Start(settings).GetAwaiter().GetResult();
        Host.Execute(Fill, new { now = Now.ToUnixTimeSeconds(), Clans, Seats });
        Client = new PlainClient(Host.Address);
    }

    public ServerHost Host { get; }

    public PlainClient Client { get; }

    /// <summary>The server's time. Starts on a Friday, a day before the clan battles.</summary>
    public DateTimeOffset Now { get; set; } = new(2030, 1, 4, 13, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Clans count from 1 and seats from 0: clan 3, seat 5 is p45 with key45. Keep this in step
    /// with the ids and keys in Fill.
    /// </summary>
    public static TestPlayer Player(int clan, int seat) =>
        new($"p{(clan - 1) * Seats + seat}", $"key{(clan - 1) * Seats + seat}");

    public override DateTimeOffset GetUtcNow() => Now;

    public void Dispose()
    {
        Client.Dispose();
        // Stops the server before its folder is deleted, as its database lies there.
        Host.DisposeAsync().AsTask().GetAwaiter().GetResult();
        folder.Delete(recursive: true);
    }
}
