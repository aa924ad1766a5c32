using System.Collections.Concurrent;

namespace Tarrowind.LocalServer.Tests;

/// <summary>A server in this process, on a clock that the test sets, with a client for it.</summary>
public sealed class ServerUnderTest : PlainClient, IAsyncDisposable
{
    /// <summary>A Wednesday, ten in the morning.</summary>
    public static readonly DateTimeOffset Beginning = new(2030, 1, 2, 10, 0, 0, TimeSpan.Zero);

    private readonly Clock clock;

    private ServerUnderTest(ServerHost host, Clock clock, ConcurrentQueue<string> log) : base(host.Address)
    {
        Host = host;
        this.clock = clock;
        Log = log;
    }

    public ServerHost Host { get; }

    public ConcurrentQueue<string> Log { get; }

    public long Now => clock.Now.ToUnixTimeSeconds();

    /// <param name="settings">Null for an empty database in memory.</param>
    public static async Task<ServerUnderTest> Start(ServerSettings? settings = null)
    {
        var clock = new Clock();
        var log = new ConcurrentQueue<string>();
        settings ??= new ServerSettings(null) { HasSampleWorld = false, RecordsRequests = true, ClanRules = new() };
        return new ServerUnderTest(await ServerHost.Start(settings with { Time = clock, Log = log.Enqueue }), clock, log);
    }

    public static Task<ServerUnderTest> Start(ClanRules rules) =>
        Start(new ServerSettings(null) { HasSampleWorld = false, ClanRules = rules });

    public void Advance(double days = 0, double hours = 0, double seconds = 0) =>
        clock.Now = clock.Now.AddDays(days).AddHours(hours).AddSeconds(seconds);

    /// <summary>Every row of every table, to show that something changed nothing.</summary>
    public string Dump() => string.Concat(Host.Query<string>("SELECT name FROM sqlite_schema WHERE type = 'table'")
        .SelectMany(table => Host.Query<object>($"SELECT * FROM {table}")));

    public async ValueTask DisposeAsync()
    {
        Dispose();
        await Host.DisposeAsync();
    }

    private sealed class Clock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = Beginning;

        public override DateTimeOffset GetUtcNow() => Now;
    }
}

public static class Json
{
    /// <summary>This field of each item in an array or object, joined by spaces.</summary>
    public static string Column(this JsonNode? list, string name) => string.Join(' ', list.Items().Select(item => item[name]));

    public static List<JsonNode> Items(this JsonNode? list) =>
        list is JsonObject members ? [.. members.Select(member => member.Value!)] : [.. list!.AsArray().Select(item => item!)];

    /// <summary>These fields of an object, joined by spaces.</summary>
    public static string Row(this JsonNode? item, params string[] names) => string.Join(' ', names.Select(name => item![name]));
}
