using Tarrowind.GameCore;
using Tarrowind.LocalServer;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Tests;

/// <summary>
/// The real server with an empty database in memory. It shares a fake clock with the hosts that it makes. Their frames wait for
/// its answers, unless a fault holds these back: such requests time out by the fake clock.
/// </summary>
public sealed class TestServer : IDisposable
{
    /// <param name="adjust">Changes the server's settings.</param>
    public TestServer(Func<ServerSettings, ServerSettings>? adjust = null)
    {
        var settings = new ServerSettings(null) { Time = Clock, Country = "US", RecordsRequests = true, HasSampleWorld = false };
        Services = ServerHost.Start(adjust?.Invoke(settings) ?? settings).GetAwaiter().GetResult();
        Clock.HeldRequests = () => Faults.Held;
    }

    /// <summary>The ways in which any command can fail, as names for <see cref="FaultOf"/>.</summary>
    public static TheoryData<string> Failures => ["dead", "silent", "500", "garbage", "refusal"];

    public HeadlessClock Clock { get; } = new();

    public ServerHost Services { get; }

    public Faults Faults => Services.Faults;

    public RequestLog Requests => Services.Requests;

    public Uri Address => new(Services.Address);

    /// <summary>Connects the framework's features to this server.</summary>
    public GCConfig Config => new() { Deployment = new GameCore.Backend.Deployment { Server = Address } };

    public static Fault FaultOf(string name) => name switch
    {
        "dead" => Fault.Dead,
        "silent" => Fault.Silence,
        "500" => Fault.Status500,
        "too busy" => Fault.Body("Too many requests", status: 429),
        "garbage" => Fault.Garbage,
        "refusal" => Fault.Code(101),
        "wrong check value" => Fault.WrongCheckValue,
        _ => throw new ArgumentException($"There is no fault {name}."),
    };

    /// <param name="library">Null for one without pictures, sounds and texts.</param>
    /// <param name="data">The player's files; null for a new player.</param>
    public HeadlessHost NewHost(Library? library = null, DataFolder? data = null) =>
        new(library ?? new Library("", DeviceScreen.SmallestStep), data: data, clock: Clock);

    public void Dispose() => Services.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
