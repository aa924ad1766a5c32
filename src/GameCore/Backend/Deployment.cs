using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Backend;

/// <summary>The server that the game talks to, and the keys it shares with each service there. No key may reach a log.</summary>
/// <param name="keys">A JSON object with a field per service; null for the content's <c>config/deployment.json</c>.</param>
public sealed class Deployment(JSONNode? keys = null)
{
    /// <summary>Known before the features start. Null when the game plays offline.</summary>
    public Uri? Server { get; set; }

    public string VornApiKey => Key("vorn", "api_key");

    public string VornSecret => Key("vorn", "secret");

    /// <summary>Goes into the checksum of downloaded files.</summary>
    public string VornSalt => Key("vorn", "salt");

    public string GameSecret => Key("game", "secret");

    public string TimeApiKey => Key("time", "api_key");

    public string ReferralsSecret => Key("referrals", "secret");

    public string ReferralsCheckWord => Key("referrals", "check_word");

    public string ExchangeSecret => Key("exchange", "secret");

    public string GeoApiKey => Key("geo", "api_key");

    public string ClansSecret => Key("clans", "secret");

    /// <summary>Whether the server recognises repeated requests, so that unanswered commands can safely be sent again.</summary>
    public bool KnowsRepeats => Keys["knows_repeats"].AsBool();

    private JSONNode Keys => keys ??= ReadKeys();

    /// <summary>Completes a configured address, such as <c>/game</c>, with that of the server in use.</summary>
    /// <returns>The full address. Empty and absolute addresses stay as they are; without a server, all do.</returns>
    public string Resolve(string address) => Server == null || address.Length == 0 || IsAbsolute(address)
        ? address
        : $"{Server.AbsoluteUri.TrimEnd('/')}/{address.TrimStart('/')}";

    /// <summary>False for <c>/game</c>, which .NET takes for an absolute file path except on Windows.</summary>
    internal static bool IsAbsolute(string address) =>
        !address.StartsWith('/') && Uri.TryCreate(address, UriKind.Absolute, out _);

    private string Key(string service, string name) => Keys[service][name].TextOr("");

    private static JSONNode ReadKeys()
    {
        var file = Path.Combine(Library.Folder, "config", "deployment.json");
        if (!JSONNode.TryParse(File.Exists(file) ? File.ReadAllText(file) : "", out var read) || !read.IsObject)
            Logger.Error(nameof(Deployment), $"{file} cannot be read: no server will accept the game's requests.");
        return read;
    }
}
