namespace Tarrowind.LocalServer.Hosting;

/// <summary>One of the servers, with its routes.</summary>
internal interface IService
{
    /// <summary>The first segment of all the server's paths, such as "/game".</summary>
    string Prefix { get; }

    IEnumerable<Route> Routes { get; }
}

/// <summary>A path and its handler, which runs in a transaction. A <see cref="RequestException"/> rolls that back.</summary>
internal sealed record Route(string Method, string Path, Func<Request, Response> Run)
{
    /// <summary>
    /// Reports errors by HTTP status, for clients that would take the JSON envelope for the requested file or page.
    /// </summary>
    public bool RefusesByStatus { get; init; }

    public int MaxBodyBytes { get; init; } = 256 * 1024;

    /// <summary>Runs before the command, in a transaction of its own, so that neither rolls back the other.</summary>
    public Action? Prepare { get; init; }

    public static Route Post(string path, Func<Request, JsonObject> run) =>
        new("POST", path, request => Response.Success(run(request)));

    public static Route Get(string path, Func<Request, JsonObject> run) =>
        new("GET", path, request => Response.Success(run(request)));

    /// <summary>A GET whose response has no JSON envelope.</summary>
    public static Route Download(string path, Func<Request, Response> run) => new("GET", path, run) { RefusesByStatus = true };
}
