namespace Tarrowind.Utils;

/// <summary>Emails to customer support.</summary>
public static class EmailUtils
{
    public static bool SendMailByUrl(
        this PlatformServices platform, string playerId, string configVersion, string mail, string subject) =>
        platform.SendEmail(mail, subject, platform.GenerateSupportEmailMessage(playerId, configVersion));

    /// <summary>What support needs to know, with room below for the player's own message.</summary>
    public static string GenerateSupportEmailMessage(
        this PlatformServices platform, string playerId, string configVersion) => $"""
        PlayerID: {playerId}
        GameVersion: {AppVersion.Name}({NativeUtils.GetBundleVersion()})
        OS: {platform.Device.SystemRelease}
        Device: {platform.Device.Model}
        Config version: {configVersion}



        """.ReplaceLineEndings();
}
