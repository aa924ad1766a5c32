using System.Collections.Concurrent;

namespace Tarrowind.LocalServer.Hosting;

/// <param name="Members">Of the form or the query, in the order in which they were sent.</param>
public sealed record ReceivedRequest(string Path, IReadOnlyDictionary<string, string> Members)
{
    public string? this[string name] => Members.GetValueOrDefault(name);
}

/// <summary>The requests that reached a route, oldest first, also those that met a fault.</summary>
public sealed class RequestLog
{
    private readonly ConcurrentQueue<ReceivedRequest> requests = new();

    public List<string> Paths => [.. requests.Select(request => request.Path)];

    /// <summary>The requests to one path, or to all below it.</summary>
    public List<ReceivedRequest> To(string path) =>
        [.. requests.Where(request => $"{request.Path}/".StartsWith($"{path.TrimEnd('/')}/", StringComparison.Ordinal))];

    public void Clear() => requests.Clear();

    internal void Add(ReceivedRequest request) => requests.Enqueue(request);
}
