namespace Tarrowind.GameCore.Networking;

/// <summary>A plain GET of something small that comes without an envelope: a picture, or another service's JSON.</summary>
public sealed class NetworkBytesRequest(string url) : NetworkRequest<byte[]>(url)
{
    private const int PartBytes = 16 << 10;

    private readonly MemoryStream body = new();

    /// <summary>A longer answer is a failure.</summary>
    public int MostBytes { get; init; } = 4 << 20;

    /// <summary>How much of the answer is there, from 0 to 1. It stays 0 where the server does not tell the size.</summary>
    public float Progress { get; private set; }

    public override void Prepare()
    {
        base.Prepare();
        Message = new HttpRequestMessage(HttpMethod.Get, Url);
    }

    protected override async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        await using var answer = await content.ReadAsStreamAsync(stop);
        var part = new byte[PartBytes];
        while (await answer.ReadAsync(part, stop) is > 0 and var count)
        {
            body.Write(part, 0, count);
            if (body.Length > MostBytes)
                throw new HttpRequestException($"{Url} gives more than {MostBytes} bytes.");
            Progress = content.Headers.ContentLength is > 0 and var whole ? (float)body.Length / whole : 0;
        }

        return "";
    }

    protected override Reply<byte[]> Receive(string content) => body.ToArray();
}
