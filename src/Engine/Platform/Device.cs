using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text;

namespace Tarrowind.Engine.Platform;

/// <summary>What the game may know of the machine that it runs on.</summary>
public sealed record Device
{
    /// <summary>Made up at the first start and kept in a file of its own; says nothing about the player.</summary>
    public required string Id { get; init; }

    public string Model { get; init; } = $"Desktop {RuntimeInformation.OSArchitecture}";

    /// <summary>Name and version of the operating system.</summary>
    public string SystemRelease { get; init; } = RuntimeInformation.OSDescription;

    /// <summary>Two capital letters, or none when the player's language has no country.</summary>
    public string Country { get; init; } = CountryOf(CultureInfo.CurrentCulture);

    public int MemoryMegabytes { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>What follows the question mark in the address that has opened the game: <c>bulwarth://gift?code=7</c>.</summary>
    public string? LaunchQuery { get; init; }

    /// <summary>Signs that the machine is only an imitation of a phone. A desktop is none and never shows any.</summary>
    public IReadOnlyList<string> EmulatorSigns { get; init; } = [];

    /// <summary>Some network is connected. Whether the internet is behind it shows only when something is asked for.</summary>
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
