using Tarrowind.LocalServer.Clans;
using Tarrowind.LocalServer.Vorn;

namespace Tarrowind.LocalServer;

/// <summary>How a <see cref="ServerHost"/> is set up. The defaults are those of the server inside the game.</summary>
/// <param name="DataFolder">Where the database lies. Null keeps it in memory, which suits tests.</param>
public sealed record ServerSettings(string? DataFolder)
{
    /// <summary>Addresses to listen on, separated by semicolons. Port 0 is any free one.</summary>
    public string Urls { get; init; } = "http://127.0.0.1:0";

    /// <summary>The folder that holds <c>config/</c>, <c>server/</c> and <c>texts/</c>.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Read on the server's threads.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Where the players are: what geolocation answers at first. Null is this machine's country.</summary>
    public string? Country { get; init; }

    /// <summary>What the backend tells starting games at first.</summary>
    public LaunchFlags Flags { get; init; } = new();

    /// <summary>Whether exported saves can be fetched again. A save holds its player's key.</summary>
    public bool SharesSaves { get; init; } = true;

    /// <summary>Whether a new database is given sample clans and players.</summary>
    public bool HasSampleWorld { get; init; } = true;

    /// <summary>Told to all clans when the server starts, and to new ones when they are founded.</summary>
    public string? Announcement { get; init; }

    /// <summary>Null takes the usual limits, and those of the clients' own configuration file.</summary>
    public ClanRules? ClanRules { get; init; }

    /// <summary>Whether <see cref="ServerHost.Requests"/> is kept.</summary>
    public bool RecordsRequests { get; init; }

    /// <summary>Hears what went wrong inside the server, on any thread. Never given a request's members.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
