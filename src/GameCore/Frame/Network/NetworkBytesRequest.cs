namespace Tarrowind.GameCore.Networking;

/// <summary>A plain GET of something small that comes without an envelope: a picture, or another service's JSON.</summary>
public sealed class NetworkBytesRequest(string url) : NetworkRequest<byte[]>(url)
{
    private const int MostBytes = 4 << 20;

    private byte[] body = [];

    public override void Prepare()
    {
        base.Prepare();
        Message = new HttpRequestMessage(HttpMethod.Get, Url);
    }

    protected override async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        await content.LoadIntoBufferAsync(MostBytes, stop);
        body = await content.ReadAsByteArrayAsync(stop);
        return "";
    }

    protected override Reply<byte[]> Receive(string content) => body;
}
