using System.Collections.Concurrent;

namespace Tarrowind.LocalServer.Hosting;

/// <param name="Members">The fields of the form or query, in the order they were sent.</param>
public sealed record ReceivedRequest(string Path, IReadOnlyDictionary<string, string> Members)
{
    public string? this[string name] => Members.GetValueOrDefault(name);
}

/// <summary>Well-formed requests to existing routes, oldest first, even if a <see cref="Fault"/> spoiled the response.</summary>
public sealed class RequestLog
{
    private readonly ConcurrentQueue<ReceivedRequest> requests = new();

    public List<string> Paths => [.. requests.Select(request => request.Path)];

    /// <summary>The requests to this path and all below it.</summary>
    public List<ReceivedRequest> To(string path) =>
        [.. requests.Where(request => $"{request.Path}/".StartsWith($"{path.TrimEnd('/')}/", StringComparison.Ordinal))];

    public void Clear() => requests.Clear();

    internal void Add(ReceivedRequest request) => requests.Enqueue(request);
}
