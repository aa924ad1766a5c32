using System.Globalization;
using System.Net.Sockets;
using Tarrowind.Common.Defaults;

namespace Tarrowind.GameCore.Networking;

/// <summary>
/// Downloads a file into <see cref="Folder"/> and replies with its path. From then on the receiver owns the file. A failed
/// download is deleted.
/// </summary>
/// <param name="fileNameTemplate">File name with {0} for a number. Requests that run at once need different templates.</param>
public class NetworkFileRequest(string fileNameTemplate, string urlString) : NetworkRequest<string>(urlString)
{
    private int tempFileNumber;
    private string tempFileName = "";

    /// <summary>Where the file is written. Created if missing.</summary>
    protected virtual string Folder => DefaultPaths.TemporaryDirectory;

    public override void Prepare()
    {
        base.Prepare();
        tempFileName = Path.Combine(Directory.CreateDirectory(Folder).FullName, GenerateFileName());
        File.Delete(tempFileName);
        Message = new HttpRequestMessage(HttpMethod.Get, Url);
        PrepareFinished(tempFileName);
    }

    protected virtual string GenerateFileName() =>
        string.Format(CultureInfo.InvariantCulture, fileNameTemplate, ++tempFileNumber);

    protected virtual void PrepareFinished(string filename) { }

    protected virtual void DownloadFinished() { }

    protected override async Task<string> Read(HttpContent content, CancellationToken stop)
    {
        try
        {
            await using var file = File.Create(tempFileName);
            await Copy(content, file, stop);
            return tempFileName;
        }
        catch (Exception error) when (
            error is HttpRequestException or HttpIOException or IOException { InnerException: SocketException })
        {
            Logger.Error(nameof(NetworkFileRequest), error.GetBaseException().Message);
            return "";
        }
    }

    protected override Reply<string> Receive(string content)
    {
        if (content.Length == 0)
            return new Failure(-1, $"Something went wrong with file-request: {Url}");
        DownloadFinished();
        return content;
    }

    protected override void ProcessError()
    {
        // Without a message, no download has begun: there may not even be a folder.
        if (Message == null)
            return;
        try
        {
            File.Delete(tempFileName);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // After a time-out the other thread may still have the file open. The next download replaces it.
            Logger.Warning(nameof(NetworkFileRequest), error.Message);
        }
    }
}
