/*
 * Holds compile-time strings that the backend matches by their text, so a constant may be renamed
 * freely, but its value can change only together with the backend.
 */
namespace Tarrowind.Vorn.Networking;

/// <summary>Names of request fields, as the backend spells them.</summary>
internal static class NetworkKeys
{
    public const string kApiKey = "vorn_key";
    public const string kAppId = "app_id";
    public const string kAppVersion = "rev";
    public const string kDeviceId = "udid";
    /// <summary>
    /// The sent name can differ from the constant's: the model goes out as "res".
    /// </summary>
    public const string kDeviceModel = "res";
    public const string kFilesVersion = "ver";
    public const string kFilesGroup = "player_group";
    public const string kVornVersion = "vorn_version";
    public const string kVornModules = "mods";
    public const string kSecurityKey = "key";
    public const string kSecurityRand = "rand_key";
    public const string kAppName = "app_name";
    public const string kUrlScheme = "app_url";
    public const string kPlayerIdentifier = "game_player_id";
    public const string kBonusCode = "code";
    public const string kCountryCode = "country";
}
