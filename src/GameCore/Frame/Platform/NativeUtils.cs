namespace Tarrowind.Utils;

/// <summary>The page on which players rate the game.</summary>
public readonly record struct RateData(string appId);

/// <summary>
/// Opens pages and programs outside the game. A desktop has no store app, so the ids of games and their makers are the addresses
/// of their web pages. Other kinds of address, which a server might send, are refused.
/// </summary>
public static class NativeUtils
{
    public static void ShareUrl(this PlatformServices platform, string? url, string textShare) =>
        platform.Links.Share($"{textShare} {url}".TrimEnd());

    /// <summary>Opens the page with all games of a maker.</summary>
    public static bool OpenStore(this PlatformServices platform, string storeId) => platform.Links.Open(storeId);

    public static bool OpenApplicationStore(this PlatformServices platform, string link) => platform.Links.Open(link);

    public static bool OpenRate(this PlatformServices platform, RateData rateData) => platform.Links.Open(rateData.appId);

    public static string GetOSVersion(this PlatformServices platform) => platform.Device.SystemRelease;

    public static string GetBundleVersion() => AppVersion.Build;

    /// <summary>Opens the player's mail program with an email that they can complete and send.</summary>
    public static bool SendEmail(this PlatformServices platform, string mail, string subject, string text) =>
        platform.Links.Open($"mailto:{mail}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");
}
