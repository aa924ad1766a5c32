/*
 * Serves the routes under /vorn by checking a request and then handing it to the remote files, the
 * bonus codes or the agreements table. CheckVersion, UseCode and Agree start with CheckDevice,
 * which tests the API key before it reads the device id; CheckApp tests the key alone. A failed
 * check throws a RequestException, so the rest of the handler doesn't run.
 */
namespace Tarrowind.LocalServer.Vorn;

/// <summary>What the backend sends every game in response to "version/check".</summary>
public sealed record LaunchFlags
{
    public bool NeedForcedUpdate { get; init; }
    public bool ShowRating { get; init; } = true;
    public long TimeRatingReset { get; init; }
    public bool IsProduction { get; init; }
    public bool UseLocalFiles { get; init; }
    public bool NeedAppInfo { get; init; }

    /// <summary>False leaves "files" out of the response.</summary>
    public bool OffersFiles { get; init; } = true;

    /// <summary>
    /// Travels inside "files", so it has no effect while OffersFiles is false.
    /// </summary>
    public int PlayerGroup { get; init; }
}

/// <summary>The backend: launch checks, remote files, bonus codes and privacy agreements.</summary>
public sealed class VornService : IService
{
    private const int Agreed = 1;
    private const int AgreedBefore = 2;

    private readonly Deployment keys;
    private readonly RemoteFiles files;
    private readonly BonusCodes codes;
    private readonly Database database;
    private readonly TimeProvider time;

    internal VornService(Deployment keys, RemoteFiles files, BonusCodes codes, Database database, TimeProvider time)
    {
        this.keys = keys;
        this.files = files;
        this.codes = codes;
        this.database = database;
        this.time = time;
    }

    public LaunchFlags Flags { get; set; } = new();

    string IService.Prefix => "/vorn";

    IEnumerable<Route> IService.Routes =>
    [
        Route.Post("firstcheck", _ => []),
        Route.Post("version/check", CheckVersion),
        Route.Post("appcheck", CheckApp),
        Route.Post("code/use", UseCode),
        Route.Post("privacy/agreement", Agree),
        Route.Download("files.zip", _ => new Response(files.Archive, "application/zip")),
    ];

    // Every flag is always sent: the client resets those that are missing.
    private JsonObject CheckVersion(Request request)
    {
        // The id isn't needed here, but the call still rejects a wrong key or a missing "udid".
        CheckDevice(request);
        // Read once, so that a response never mixes two sets when Flags is replaced meanwhile.
        var flags = Flags;
        var info = new JsonObject
        {
            ["need_forced_update"] = flags.NeedForcedUpdate,
            ["show_rating"] = flags.ShowRating,
            ["time_rating_reset"] = flags.TimeRatingReset,
            ["is_prod"] = flags.IsProduction,
            ["use_local_files"] = flags.UseLocalFiles,
            ["need_appinfo"] = flags.NeedAppInfo,
        };
        // The link repeats the prefix and the name of the download route, so all three must change
        // together.
        if (flags.OffersFiles)
            info["files"] = files.Describe(request, $"{request.Origin}/vorn/files.zip", flags.PlayerGroup);
        return new() { ["q"] = info };
    }

    private JsonObject CheckApp(Request request)
    {
        request.CheckApiKey("vorn_key", keys.VornApiKey);
        return [];
    }

    private JsonObject UseCode(Request request) =>
        new() { ["action_data"] = codes.Redeem(CheckDevice(request), request.Text("code")) };

    private JsonObject Agree(Request request)
    {
        var device = CheckDevice(request);
        var player = request.OptionalText("game_player_id") ?? "";
        // The parts are joined in this order without separators. Without a player, udid "ab" and
        // rand_key "r1" give "abr1" followed by the secret.
        request.CheckSignature(device + player + request.RandKey + keys.VornSecret);

        // The device signs only if there is no player id. An ignored insert adds no row, so a
        // repeated agreement gets AgreedBefore and the stored country and time stay as they were.
        var added = database.Execute(
            "INSERT OR IGNORE INTO agreements VALUES (@signer, @country, @now)",
            new { signer = player == "" ? device : player, country = request.OptionalText("country", 8) ?? "", now = time.Now });
        return new() { ["status"] = added > 0 ? Agreed : AgreedBefore };
    }

    /// <summary>Checks the API key.</summary>
    /// <returns>The id of the device.</returns>
    private string CheckDevice(Request request)
    {
        request.CheckApiKey("vorn_key", keys.VornApiKey);
        return request.Text("udid");
    }
}
