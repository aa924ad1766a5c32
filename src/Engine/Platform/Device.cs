using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text;

namespace Tarrowind.Engine.Platform;

/// <summary>What the game may know about the machine it runs on.</summary>
public sealed record Device
{
    /// <summary>Random, made at the first start and kept in its own file; says nothing about the player.</summary>
    public required string Id { get; init; }

    public string Model { get; init; } = $"Desktop {RuntimeInformation.OSArchitecture}";

    /// <summary>Name and version of the operating system.</summary>
    public string SystemRelease { get; init; } = RuntimeInformation.OSDescription;

    /// <summary>Two capital letters. Empty or a number if the system's region isn't a country.</summary>
    public string Country { get; init; } = CountryOf(CultureInfo.CurrentCulture);

    public int MemoryMegabytes { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The query of the link that opened the game: <c>code=7</c> of <c>bulwarth://gift?code=7</c>.</summary>
    public string? LaunchQuery { get; init; }

    /// <summary>Signs that the machine is an emulated phone. Always empty on desktops.</summary>
    public IReadOnlyList<string> EmulatorSigns { get; init; } = [];

    /// <summary>Whether a network is connected. Only a request shows whether it reaches the internet.</summary>
    public bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    internal static Device Read(DataFolder folder, Uri? link)
    {
        const string IdFile = "device-id";
        var id = folder.TryRead(IdFile) is { } kept ? Encoding.UTF8.GetString(kept) : null;
        if (!Guid.TryParseExact(id, "N", out _))
            folder.Write(IdFile, Encoding.UTF8.GetBytes(id = Guid.NewGuid().ToString("N")));
        return new Device { Id = id, LaunchQuery = link?.Query is { Length: > 1 } query ? query[1..] : null };
    }

    private static string CountryOf(CultureInfo culture) =>
        culture.Equals(CultureInfo.InvariantCulture) || culture.IsNeutralCulture
            ? ""
            : new RegionInfo(culture.Name).TwoLetterISORegionName;
}
