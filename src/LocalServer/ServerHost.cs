/*
 * Builds the database, the services and the listener, and runs them as one server inside the
 * calling process. Start reads the keys, opens the database, constructs the host and only then
 * listens; after that, KeepCopy runs in the background with the token of closing. The listener
 * hands requests to the dispatcher, which knows the routes of all the services. DisposeAsync takes
 * things down so that the database, which the commands and the copying use, closes last.
 */
using System.Net.Sockets;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;
using Tarrowind.LocalServer.Clans;
using Tarrowind.LocalServer.Services;
using Tarrowind.LocalServer.Vorn;

namespace Tarrowind.LocalServer;

/// <summary>All the servers that the game talks to, behind one address. Thread-safe.</summary>
public sealed class ServerHost : IAsyncDisposable
{
    private readonly Database database;
    private readonly Dispatcher dispatcher;
    private readonly KestrelServer listener = CreateListener();
    private readonly CancellationTokenSource closing = new();
    /// <summary>
    /// Kept so that DisposeAsync can wait for the copying to end before it closes the database.
    /// </summary>
    private Task copying = Task.CompletedTask;

    private ServerHost(ServerSettings settings, Deployment keys, Database database)
    {
        this.database = database;
        var time = settings.Time;
        var content = Path.Combine(settings.ContentFolder, "server");
        var players = new Players(database);
        var pages = new Pages(content);
        var answers = new GivenAnswers(database, time);

        Files = new RemoteFiles(settings.ContentFolder, keys.VornSecret, database);
        Codes = new BonusCodes(Path.Combine(content, "codes.json"), database, time);
        Backend = new VornService(keys, Files, Codes, database, time) { Flags = settings.Flags };
        Referrals = new ReferralsService(keys, players, pages, database, time);
        Geolocation = new GeolocationService(keys.GeoApiKey, settings.Country);

        // Referrals and Geolocation must be constructed by now, because the game and clans
        // services are given members of theirs. The services also share one Players and one
        // GivenAnswers, on the same database.
        IService[] services =
        [
            Backend,
            new GameService(keys.GameSecret, players, new PlayerTops(database, time), answers, time, Referrals.CreditInviter),
            new ClansService(keys.ClansSecret, settings, Geolocation.Country, players, answers, database),
            new TimeService(keys.TimeApiKey, time),
            Referrals,
            new SaveExchangeService(keys.ExchangeSecret, settings.SharesSaves, database, time),
            Geolocation,
            new BannersService(content),
            new BundlesService(content),
            pages,
        ];
        // Faults and Requests already exist here, since property initializers run before the
        // constructor's body.
        dispatcher = new Dispatcher(services, database, Faults, settings.RecordsRequests ? Requests : null, settings.Log);
    }

    /// <summary>The address without a trailing slash: <c>http://127.0.0.1:40123</c>.</summary>
    public string Address => Addresses.First();

    public Faults Faults { get; } = new();

    /// <summary>Empty unless <see cref="ServerSettings.RecordsRequests"/> is set.</summary>
    public RequestLog Requests { get; } = new();

    public VornService Backend { get; }

    public RemoteFiles Files { get; }

    public BonusCodes Codes { get; }

    public ReferralsService Referrals { get; }

    public GeolocationService Geolocation { get; }

    private ICollection<string> Addresses => listener.Features.Get<IServerAddressesFeature>()!.Addresses;

    /// <summary>Starts on the thread pool: the caller's thread does none of the work and is not needed to finish it.</summary>
    /// <exception cref="ServerStartException">The content, the data folder or the address cannot be used.</exception>
    public static Task<ServerHost> Start(ServerSettings settings) => Task.Run(async () =>
    {
        // Declared outside the try, so that the handler can release whatever existed when a step
        // failed.
        Database? database = null;
        ServerHost? host = null;
        try
        {
            var keys = Deployment.Read(settings.ContentFolder);
            database = Database.Open(settings.DataFolder, settings.Log);
            host = new ServerHost(settings, keys, database);
            foreach (var url in settings.Urls.Split(';'))
                host.Addresses.Add(url);
            await host.listener.StartAsync(host.dispatcher, CancellationToken.None);
            // Begins only once the addresses are bound, so a failed start has no copying to wait
            // for before it disposes the database.
            host.copying = Task.Run(() => database.KeepCopy(settings.Time, host.closing.Token));
            return host;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException or JsonException
            or FormatException or InvalidOperationException or ArgumentOutOfRangeException or SocketException)
        {
            // The listener goes first, because its requests use the database. Either may still be
            // null: if deployment.json can't be read, neither was created.
            host?.listener.Dispose();
            database?.Dispose();
            throw new ServerStartException(failure);
        }
    });

    /// <summary>Runs SQL on the server's data, for tests and measurements.</summary>
    public void Execute(string sql, object? arguments = null) => database.Transact(() => database.Execute(sql, arguments));

    /// <inheritdoc cref="Execute"/>
    public List<T> Query<T>(string sql, object? arguments = null) => database.Transact(() => database.All<T>(sql, arguments));

    /// <summary>Closes open connections, but lets a running command finish.</summary>
    public async ValueTask DisposeAsync()
    {
        // Signals the copying before the listener stops, so that both can wind down at the same
        // time.
        await closing.CancelAsync().ConfigureAwait(false);
        // The token is already cancelled, which tells Kestrel not to wait for open connections to
        // finish by themselves. Otherwise a request held back by a fault could delay the shutdown.
        await Task.Run(() => listener.StopAsync(new CancellationToken(canceled: true))).ConfigureAwait(false);
        // Waits because the copying uses the database, but drops its exception: a cancelled or
        // failed copy must not keep the database from being disposed.
        await copying.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        database.Dispose();
    }

    // Kestrel without the generic host, whose container, configuration and signal handlers would run in the game's process.
    private static KestrelServer CreateListener() => new(
        Options.Create(new KestrelServerOptions { AddServerHeader = false }),
        new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance),
        NullLoggerFactory.Instance);
}

/// <summary>
/// Repeats the cause's message in its own, because Program prints only that. The cause itself stays
/// available as the inner exception.
/// </summary>
public sealed class ServerStartException(Exception cause) : Exception($"The server cannot start: {cause.Message}", cause);
