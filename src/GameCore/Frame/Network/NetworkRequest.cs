using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Frame.Json;

namespace Tarrowind.GameCore.Networking;

/// <summary>A file that goes along with a request.</summary>
/// <param name="Mime">What is in it: archive/zip.</param>
public sealed record NetworkFileData(byte[] Data, string Name, string Mime);

/// <summary>
/// One question to a server, sent by <c>component.Start(request.Start())</c>. It ends with one call of one of its callbacks, on
/// the main loop, unless the component is gone by then.
/// </summary>
/// <param name="url">Complete, but for the parameters.</param>
/// <param name="data">The first parameters, a JSON object that belongs to the request from now on; null for none.</param>
/// <param name="onFail">Gets the server's error code, the HTTP status, 0 when nobody answered, or -1.</param>
public abstract class NetworkRequest(string url, JSONNode? data, FailBlock? onFail)
{
    private static readonly HttpClient client = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly Dictionary<string, NetworkFileData> filesData = [];

    public string Url => url;

    public JSONNode Data { get; } = data ?? JSONNode.Object();

    public IReadOnlyDictionary<string, NetworkFileData> FilesData => filesData;

    /// <summary>Seconds.</summary>
    public int RequestTimeout { get; set; } = 10;

    public bool Prepared { get; private set; }

    /// <summary>What will be sent. Null when the parameters are not fit for it.</summary>
    protected HttpRequestMessage? Message { get; set; }

    /// <summary>Adds a parameter, or replaces it in its place. A missing value is not sent.</summary>
    public void AddRequestValue(string key, JSONNode parameters)
    {
        if (parameters != null)
            Data[key] = parameters;
    }

    public void AddRequestValue(JSONNode parameters) => AddRequestValue("", parameters);

    public void AddRequestValue(string key, byte[] fileData, string name, string mime) =>
        filesData.Add(key, new NetworkFileData(fileData, name, mime));

    /// <summary>Makes the message. Parameters that are added later are not in it.</summary>
    public virtual void Prepare() => Prepared = true;

    public IEnumerable<Wait?> Start()
    {
        var exchange = Exchange();
        if (!exchange.IsCompleted)
            yield return Wait.For(exchange);

        var (content, code, failure) = exchange.IsCompletedSuccessfully
            ? exchange.GetAwaiter().GetResult()
            : ("", 0, exchange.Exception?.GetBaseException().Message ?? "Request timeout");
        if (failure != null)
            ProcessError(code, failure);
        else
            Receive(content);
    }

    /// <summary>Takes what it needs of the answer.</summary>
    protected virtual Task<string> Read(HttpContent content, CancellationToken stop) => content.ReadAsStringAsync(stop);

    /// <param name="content">What was read.</param>
    protected abstract void Receive(string content);

    protected virtual void ProcessError(long code, string? message) => onFail.SafeInvoke(code, message);

    private async Task<(string Content, long Code, string? Failure)> Exchange()
    {
        if (!Prepared)
            Prepare();
        if (Message is not { } message)
            return ("", -1, "request is null");

        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(RequestTimeout));
        // On another thread: the first connection of all keeps its own busy for a while.
        var sending = Task.Run(() => client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timeout.Token));
        using var response = await sending;
        var status = (int)response.StatusCode;
        return status < 400
            ? (await Read(response.Content, timeout.Token), status, null)
            : ("", status, $"HTTP {status} {response.ReasonPhrase}");
    }
}
