namespace Tarrowind.GameCore.Networking;

/// <summary>A file to upload with a request.</summary>
/// <param name="Mime">The MIME type, such as archive/zip.</param>
public sealed record NetworkFileData(byte[] Data, string Name, string Mime);

/// <summary>
/// A request to a server: <c>await request.Send(owner)</c>. It replies once, on the main loop, unless the owner is disabled or
/// destroyed first. A failure's code is the server's error code or the HTTP status; without either it is 0 or -1.
/// </summary>
/// <param name="url">Absolute, and without the parameters.</param>
/// <param name="data">Initial parameters: a JSON object that the request takes over; null for none.</param>
public abstract class NetworkRequest<T>(string url, JSONNode? data = null)
{
    /// <summary>The maximum number of times that an <see cref="IsRepeatable"/> request is sent.</summary>
    public const int MostTries = 3;

    /// <summary>
    /// Requests time out by the game's clock. A fake clock may be slow, so the connection may stay open this much longer in real
    /// time.
    /// </summary>
    private const int GraceSeconds = 15;

    private const int PartBytes = 16 << 10;

    private readonly Dictionary<string, NetworkFileData> filesData = [];

    public string Url => url;

    public JSONNode Data { get; } = data ?? JSONNode.Object();

    public IReadOnlyDictionary<string, NetworkFileData> FilesData => filesData;

    /// <summary>Seconds, for all tries together.</summary>
    public int RequestTimeout { get; set; } = 10;

    /// <summary>Safe to send more than once: it is sent up to <see cref="MostTries"/> times until an answer comes.</summary>
    public bool IsRepeatable { get; init; }

    /// <summary>A longer answer is a failure.</summary>
    public int MostBytes { get; init; } = 4 << 20;

    public bool Prepared { get; private set; }

    /// <summary>The message to send; null if the parameters are invalid.</summary>
    protected HttpRequestMessage? Message { get; set; }

    /// <summary>Adds a parameter, or replaces its value. An absent value changes nothing.</summary>
    public void AddRequestValue(string key, JSONNode parameters)
    {
        if (!parameters.IsAbsent())
            Data[key] = parameters;
    }

    public void AddRequestValue(string key, byte[] fileData, string name, string mime) =>
        filesData.Add(key, new NetworkFileData(fileData, name, mime));

    /// <summary>Builds the message. It doesn't include parameters that are added later.</summary>
    public virtual void Prepare() => Prepared = true;

    public async Task<Reply<T>> Send(Behaviour owner)
    {
        // Never completes, just as when the owner goes away during a request.
        if (owner.IsGone)
            return await new TaskCompletionSource<Reply<T>>().Task;

        Reply<T> reply;
        try
        {
            reply = await Ask(owner);
        }
        catch (Exception error)
        {
            // The sender needs a reply whatever went wrong, such as a bad address from a server or a full disk.
            reply = new Failure(0, error.GetBaseException().Message);
        }

        if (!reply.Succeeded)
            ProcessError();
        return reply;
    }

    /// <summary>Whether the request fails with this HTTP status, whatever the body says.</summary>
    protected virtual bool IsRefusal(int status) => status >= 400;

    /// <summary>Reads what <see cref="Receive"/> needs from the answer. Runs off the main loop.</summary>
    protected virtual async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        await content.LoadIntoBufferAsync(MostBytes, stop);
        return await content.ReadAsStringAsync(stop);
    }

    /// <summary>For <see cref="Read"/>: copies the answer to a stream, part by part.</summary>
    /// <param name="arrived">Called after each part with the number of bytes so far.</param>
    protected async Task Copy(HttpContent content, Stream place, CancellationToken stop, Action<long>? arrived = null)
    {
        await using var answer = await content.ReadAsStreamAsync(stop);
        var part = new byte[PartBytes];
        var length = 0L;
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

    /// <summary>Called when the request has failed, before its sender gets the reply.</summary>
    protected virtual void ProcessError() { }

    private async Task<Reply<T>> Ask(Behaviour owner)
    {
        // Keeps all tries, as a slow server may still answer an earlier one.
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
        // Off the main loop from the start: the first connection blocks its thread for a while, and a headless host blocks the
        // main loop until the request ends.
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

/// <summary>The HTTP clients that all requests share.</summary>
file static class HttpClients
{
    private static readonly HttpClient anywhere = Create(usesProxy: true), thisMachine = Create(usesProxy: false);

    /// <summary>The client for the built-in server skips the player's proxy, as the proxy couldn't reach that server.</summary>
    public static HttpClient For(Uri address) => address.IsLoopback ? thisMachine : anywhere;

    private static HttpClient Create(bool usesProxy) =>
        new(new SocketsHttpHandler { UseProxy = usesProxy }) { Timeout = Timeout.InfiniteTimeSpan };
}
