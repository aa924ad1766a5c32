namespace Tarrowind.GameCore.Networking;

/// <summary>A plain GET of data without an envelope, read into memory: a picture, a bundle or another service's JSON.</summary>
public sealed class NetworkBytesRequest(string url) : NetworkRequest<byte[]>(url)
{
    private readonly MemoryStream body = new();

    /// <summary>How much of the answer has arrived, from 0 to 1. Stays 0 if the server gives no size.</summary>
    public float Progress { get; private set; }

    public override void Prepare()
    {
        base.Prepare();
        Message = new HttpRequestMessage(HttpMethod.Get, Url);
    }

    protected override async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        var whole = content.Headers.ContentLength ?? 0;
        await Copy(content, body, stop, length => Progress = whole > 0 ? (float)length / whole : 0);
        return "";
    }

    protected override Reply<byte[]> Receive(string content) => body.ToArray();
}
