namespace Tarrowind.Utils;

/// <summary>The page on which players rate the game.</summary>
public readonly record struct RateData(string appId);

/// <summary>
/// Ways out of the game. A desktop has no store program: the ids of games and their makers are the addresses of their pages, and
/// whatever else a server may put there is refused.
/// </summary>
public static class NativeUtils
{
    public static void ShareUrl(this PlatformServices platform, string? url, string textShare) =>
        platform.Links.Share($"{textShare} {url}".TrimEnd());

    /// <summary>Shows all games of a maker.</summary>
    public static bool OpenStore(this PlatformServices platform, string storeId) => platform.Links.Open(storeId);

    public static bool OpenApplicationStore(this PlatformServices platform, string link) => platform.Links.Open(link);

    public static bool OpenRate(this PlatformServices platform, RateData rateData) => platform.Links.Open(rateData.appId);

    public static string GetOSVersion(this PlatformServices platform) => platform.Device.SystemRelease;

    public static string GetBundleVersion() => AppVersion.Build;

    /// <summary>Opens the player's mail program with a letter that they can complete and send.</summary>
    public static bool SendEmail(this PlatformServices platform, string mail, string subject, string text) =>
        platform.Links.Open($"mailto:{mail}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");
}
