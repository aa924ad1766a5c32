/*
 * Stores archives in the table `saves` under a package and a name, and hands them out again by the
 * same pair. `Save` and `Load` both check a signature before they touch the table, and `Load` also
 * needs `sharesSaves`. Neither opens a transaction, so the caller must provide one; `Save` depends
 * on it to replace a row as a whole.
 */
namespace Tarrowind.LocalServer.Services;

/// <summary>Keeps saves by name, so that a developer can move one to another machine. Never reads their contents.</summary>
internal sealed class SaveExchangeService(string secret, bool sharesSaves, Database database, TimeProvider time) : IService
{
    private const int MaxArchiveBytes = 5 * 1024 * 1024;
    private const int NewState = 1;
    private const int Overwritten = 2;

    public string Prefix => "/exchange";

    public IEnumerable<Route> Routes =>
    [
        Route.Post("state/save", Save) with { MaxBodyBytes = MaxArchiveBytes },
        new("POST", "state/get-by-name", Load) { RefusesByStatus = true },
    ];

    private JsonObject Save(Request request)
    {
        var (package, name) = Names(request);
        // A missing file and an empty one are refused alike, so `Save` stores no empty archive.
        var archive = request.File is { Length: > 0 } file ? file : throw RequestException.Malformed("state_file");
        request.CheckSignature(request.RandKey + package + name + secret);

        var row = new { package, name, archive, now = time.Now };
        // Deleting first keeps one row for each pair, and the number of deleted rows tells whether
        // to report `Overwritten` or `NewState`.
        var replaced = database.Execute("DELETE FROM saves WHERE package = @package AND name = @name", row);
        database.Execute("INSERT INTO saves VALUES (@package, @name, @archive, @now)", row);
        return new() { ["status"] = replaced > 0 ? Overwritten : NewState };
    }

    private Response Load(Request request)
    {
        // The names are signed in the opposite order to Save.
        var (package, name) = Names(request);
        request.CheckSignature(request.RandKey + name + package + secret);
        if (!sharesSaves)
            throw new RequestException(ErrorCodes.SavesNotShared, "This server gives no saves away; see --share-saves", 403);

        // Null means that no such save exists, and becomes a 404 below.
        var archive = database.First<byte[]>(
            "SELECT archive FROM saves WHERE package = @package AND name = @name", new { package, name });
        return new Response(
            archive ?? throw new RequestException(ErrorCodes.UnknownSave, "Unknown save", 404), "application/zip");
    }

    private static (string Package, string Name) Names(Request request) =>
        (request.Text("state_meta[package_name]"), request.Text("state_meta[name]"));
}
