using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tarrowind.GameCore.Tests.Frame.Network;

/// <summary>A real server on this machine that remembers the last request, and gives the same answer to all.</summary>
public sealed class SmallServer : IDisposable
{
    private readonly HttpListener listener = new();

    public SmallServer()
    {
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Url = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
        }

        listener.Prefixes.Add(Url);
        listener.Start();
        // Off the main loop, which is blocked while a request is in progress.
        _ = Task.Run(Serve);
    }

    public string Url { get; }

    public int Status { get; set; } = 200;

    public string Answer { get; set; } = "";

    /// <summary>If set, sent instead of <see cref="Answer"/>.</summary>
    public byte[]? File { get; set; }

    /// <summary>Bytes that are announced but never sent.</summary>
    public int Missing { get; set; }

    public bool IsSilent { get; set; }

    /// <summary>Sends zeros for as long as the client takes them.</summary>
    public bool IsEndless { get; set; }

    /// <summary>How much of an endless answer the last client has taken.</summary>
    public long TakenBytes { get; private set; }

    /// <summary>Method and path of the last request.</summary>
    public string Question { get; private set; } = "";

    public string? ContentType { get; private set; }

    public string Body { get; private set; } = "";

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            var context = await listener.GetContextAsync();
            Question = $"{context.Request.HttpMethod} {context.Request.RawUrl}";
            ContentType = context.Request.ContentType;
            using var body = new StreamReader(context.Request.InputStream);
            Body = await body.ReadToEndAsync();
            if (IsSilent)
                continue;
            if (IsEndless)
            {
                await Flood(context.Response);
                continue;
            }

            var answer = File ?? Encoding.UTF8.GetBytes(Answer);
            context.Response.StatusCode = Status;
            context.Response.ContentLength64 = answer.Length + Missing;
            await context.Response.OutputStream.WriteAsync(answer);
            if (Missing > 0)
                context.Response.Abort();
            else
                context.Response.Close();
        }
    }

    private async Task Flood(HttpListenerResponse response)
    {
        response.SendChunked = true;
        var zeros = new byte[1 << 20];
        try
        {
            for (TakenBytes = 0; ; TakenBytes += zeros.Length)
                await response.OutputStream.WriteAsync(zeros);
        }
        catch (Exception error) when (error is HttpListenerException or IOException)
        {
            response.Abort();
        }
    }
}
