/*
 * Loads the shared keys from config/deployment.json under the content folder. Each property looks
 * up its entry while the object is constructed, so a missing one fails the start of the server and
 * not a later request.
 */
namespace Tarrowind.LocalServer.Hosting;

/// <summary>The keys and secrets that game and server share. Not a record, which would print them.</summary>
internal sealed class Deployment(JsonNode? file)
{
    public const string FileName = "deployment.json";

    public string VornApiKey { get; } = Setting(file, "vorn", "api_key");
    public string VornSecret { get; } = Setting(file, "vorn", "secret");
    public string GameSecret { get; } = Setting(file, "game", "secret");
    public string TimeApiKey { get; } = Setting(file, "time", "api_key");
    public string ReferralsSecret { get; } = Setting(file, "referrals", "secret");
    public string ReferralsCheckWord { get; } = Setting(file, "referrals", "check_word");
    public string ExchangeSecret { get; } = Setting(file, "exchange", "secret");
    public string GeoApiKey { get; } = Setting(file, "geo", "api_key");
    public string ClansSecret { get; } = Setting(file, "clans", "secret");

    public static Deployment Read(string contentFolder) =>
        new(JsonNode.Parse(File.ReadAllText(Path.Combine(contentFolder, "config", FileName))));

    /// <summary>
    /// A missing root, service or name gives null at its step, and all end in the same exception,
    /// such as "deployment.json lacks game.secret". ServerHost.Start turns it into a
    /// ServerStartException.
    /// </summary>
    private static string Setting(JsonNode? file, string service, string name) =>
        (string?)file?[service]?[name] ?? throw new JsonException($"{FileName} lacks {service}.{name}");
}
