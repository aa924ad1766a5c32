namespace Tarrowind.LocalServer.Hosting;

/// <summary>One of the servers, with everything that it answers.</summary>
internal interface IService
{
    /// <summary>The first segment of its paths, such as "/game".</summary>
    string Prefix { get; }

    IEnumerable<Route> Routes { get; }
}

/// <summary>A path and the method that answers it. The method runs inside a transaction, which a refusal rolls back.</summary>
internal sealed record Route(string Method, string Path, Func<Request, Response> Run)
{
    /// <summary>For clients that read no envelope, and would take one for the file or page that they asked for.</summary>
    public bool RefusesByStatus { get; init; }

    public int MaxBodyBytes { get; init; } = 256 * 1024;

    /// <summary>Runs first, in a transaction of its own, so that neither it nor the command undoes the other.</summary>
    public Action? Prepare { get; init; }

    public static Route Post(string path, Func<Request, JsonObject> run) =>
        new("POST", path, request => Response.Success(run(request)));

    public static Route Get(string path, Func<Request, JsonObject> run) =>
        new("GET", path, request => Response.Success(run(request)));

    /// <summary>A GET whose answer has no envelope.</summary>
    public static Route Download(string path, Func<Request, Response> run) => new("GET", path, run) { RefusesByStatus = true };
}
