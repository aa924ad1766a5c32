namespace Tarrowind.Utils;

/// <summary>Letters to the support.</summary>
public static class EmailUtils
{
    public static bool SendMailByUrl(
        this PlatformServices platform, string playerId, string configVersion, string mail, string subject) =>
        platform.SendEmail(mail, subject, platform.GenerateSupportEmailMessage(playerId, configVersion));

    /// <summary>What the support has to know, with room for the player's own words below.</summary>
    public static string GenerateSupportEmailMessage(
        this PlatformServices platform, string playerId, string configVersion) => $"""
        PlayerID: {playerId}
        GameVersion: {AppVersion.Name}({NativeUtils.GetBundleVersion()})
        OS: {platform.Device.SystemRelease}
        Device: {platform.Device.Model}
        Config version: {configVersion}



        """.ReplaceLineEndings();
}
