using Tarrowind.LocalServer.Clans;
using Tarrowind.LocalServer.Vorn;

namespace Tarrowind.LocalServer;

/// <summary>The settings of a <see cref="ServerHost"/>. The defaults are those of the server inside the game.</summary>
/// <param name="DataFolder">The folder of the database. Null keeps it in memory, which suits tests.</param>
public sealed record ServerSettings(string? DataFolder)
{
    /// <summary>Addresses to listen on, separated by semicolons. Port 0 is any free one.</summary>
    public string Urls { get; init; } = "http://127.0.0.1:0";

    /// <summary>The folder that holds <c>config/</c>, <c>server/</c> and <c>texts/</c>.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The server's clock, read from any of its threads.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The country that geolocation initially returns. Null means this machine's.</summary>
    public string? Country { get; init; }

    /// <summary>The flags that the backend initially sends to starting games.</summary>
    public LaunchFlags Flags { get; init; } = new();

    /// <summary>Whether exported saves can be fetched again. On a public server, that reveals players' keys.</summary>
    public bool SharesSaves { get; init; } = true;

    /// <summary>Whether a new database gets sample clans and players.</summary>
    public bool HasSampleWorld { get; init; } = true;

    /// <summary>A message for the chats of all clans, sent once after the server's start, and later to each new clan.</summary>
    public string? Announcement { get; init; }

    /// <summary>If null, limits that clients also use are read from their configuration. The rest are the defaults.</summary>
    public ClanRules? ClanRules { get; init; }

    /// <summary>Whether to record requests in <see cref="ServerHost.Requests"/>.</summary>
    public bool RecordsRequests { get; init; }

    /// <summary>Receives messages about problems in the server, on any thread. They leave out the fields of requests.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
