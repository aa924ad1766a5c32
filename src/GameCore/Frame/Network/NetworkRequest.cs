namespace Tarrowind.GameCore.Networking;

/// <summary>A file that goes along with a request.</summary>
/// <param name="Mime">What is in it: archive/zip.</param>
public sealed record NetworkFileData(byte[] Data, string Name, string Mime);

/// <summary>
/// One question to a server: <c>await request.Send(owner)</c>. It ends with one reply, on the main loop, unless its owner is gone
/// by then. A failure has the server's error code, the HTTP status, 0 when no answer came, or -1.
/// </summary>
/// <param name="url">Complete, but for the parameters.</param>
/// <param name="data">The first parameters, a JSON object that belongs to the request from now on; null for none.</param>
public abstract class NetworkRequest<T>(string url, JSONNode? data = null)
{
    /// <summary>How often a request is sent that <see cref="IsRepeatable"/>.</summary>
    public const int MostTries = 3;

    /// <summary>
    /// The frames decide when a request has timed out. The connection is dropped this much later, so that frames on a fake clock
    /// may be slower than the real one.
    /// </summary>
    private const int GraceSeconds = 15;

    private const int PartBytes = 16 << 10;

    private readonly Dictionary<string, NetworkFileData> filesData = [];

    public string Url => url;

    public JSONNode Data { get; } = data ?? JSONNode.Object();

    public IReadOnlyDictionary<string, NetworkFileData> FilesData => filesData;

    /// <summary>Seconds, for all tries together.</summary>
    public int RequestTimeout { get; set; } = 10;

    /// <summary>It is sent again while no answer comes: the server may get it several times without harm.</summary>
    public bool IsRepeatable { get; init; }

    /// <summary>A longer answer is a failure.</summary>
    public int MostBytes { get; init; } = 4 << 20;

    public bool Prepared { get; private set; }

    /// <summary>What will be sent. Null when the parameters are not fit for it.</summary>
    protected HttpRequestMessage? Message { get; set; }

    /// <summary>Adds a parameter, or replaces it in its place. A missing value is not sent.</summary>
    public void AddRequestValue(string key, JSONNode parameters)
    {
        if (parameters != null)
            Data[key] = parameters;
    }

    public void AddRequestValue(string key, byte[] fileData, string name, string mime) =>
        filesData.Add(key, new NetworkFileData(fileData, name, mime));

    /// <summary>Makes the message. Parameters that are added later are not in it.</summary>
    public virtual void Prepare() => Prepared = true;

    public async Task<Reply<T>> Send(Behaviour owner)
    {
        // Like a request whose owner goes while it is under way, this one then never ends.
        if (owner.IsGone)
            return await new TaskCompletionSource<Reply<T>>().Task;

        Reply<T> reply;
        try
        {
            reply = await Ask(owner);
        }
        catch (Exception error)
        {
            // Addresses come from servers, and a download needs the disk. The sender waits for a reply whatever has failed.
            reply = new Failure(0, error.GetBaseException().Message);
        }

        if (!reply.Succeeded)
            ProcessError();
        return reply;
    }

    /// <summary>Whether the request fails with this HTTP status, whatever the body says.</summary>
    protected virtual bool IsRefusal(int status) => status >= 400;

    /// <summary>Takes what it needs of the answer. Runs off the main loop.</summary>
    protected virtual async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        await content.LoadIntoBufferAsync(MostBytes, stop);
        return await content.ReadAsStringAsync(stop);
    }

    /// <summary>For <see cref="Read"/>: brings the answer to its place part by part.</summary>
    /// <param name="arrived">Told after each part how many bytes are there.</param>
    protected async Task Copy(HttpContent content, Stream place, CancellationToken stop, Action<long>? arrived = null)
    {
        await using var answer = await content.ReadAsStreamAsync(stop);
        var (part, length) = (new byte[PartBytes], 0L);
        while (await answer.ReadAsync(part, stop) is > 0 and var count)
        {
            length += count;
            if (length > MostBytes)
                throw new HttpRequestException($"The answer has more than {MostBytes} bytes.");
            await place.WriteAsync(part.AsMemory(0, count), stop);
            arrived?.Invoke(length);
        }
    }

    protected abstract Reply<T> Receive(string content);

    /// <summary>The request has failed, and its sender is about to be told.</summary>
    protected virtual void ProcessError() { }

    private async Task<Reply<T>> Ask(Behaviour owner)
    {
        // All of them, as a slow server may still answer an earlier one.
        List<Task<Reply<string>>> exchanges = [];
        var tries = IsRepeatable ? MostTries : 1;
        do
        {
            exchanges.Add(Exchange());
            if (Message != null)
                await owner.WaitFor(Wait.ForAnswer([.. exchanges], (float)RequestTimeout / tries));
        }
        while (exchanges.Count < tries && !exchanges.Exists(static exchange => exchange.IsCompletedSuccessfully));

        var exchange = exchanges.Find(static exchange => exchange.IsCompletedSuccessfully) ?? exchanges[^1];
        var answer = exchange.IsCompletedSuccessfully
            ? exchange.GetAwaiter().GetResult()
            : new Failure(0, exchange.Exception?.GetBaseException().Message ?? "Request timeout");
        return answer.Failure ?? Receive(answer.Value!);
    }

    private Task<Reply<string>> Exchange()
    {
        if (!Prepared)
            Prepare();
        if (Message is not { } message)
            return Task.FromResult<Reply<string>>(new Failure(-1, "request is null"));
        if (!Deployment.IsAbsolute(Url))
            return Task.FromResult<Reply<string>>(new Failure(0, "There is no server"));
        // A message can be sent only once.
        Prepared = false;
        // All of it on other threads: the first connection keeps its own busy for a while, and a headless host waits for the end.
        return Task.Run(() => Exchange(message));
    }

    private async Task<Reply<string>> Exchange(HttpRequestMessage message)
    {
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(RequestTimeout + GraceSeconds));
        var client = HttpClients.For(message.RequestUri!);
        using var response = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
        var status = (int)response.StatusCode;
        return IsRefusal(status)
            ? new Failure(status, $"HTTP {status} {response.ReasonPhrase}")
            : await Read(response.Content, timeout.Token);
    }
}

/// <summary>The connections that all requests share.</summary>
file static class HttpClients
{
    private static readonly HttpClient anywhere = Create(usesProxy: true), thisMachine = Create(usesProxy: false);

    /// <summary>A proxy that the player has set up could not reach the server inside the game.</summary>
    public static HttpClient For(Uri address) => address.IsLoopback ? thisMachine : anywhere;

    private static HttpClient Create(bool usesProxy) =>
        new(new SocketsHttpHandler { UseProxy = usesProxy }) { Timeout = Timeout.InfiniteTimeSpan };
}
