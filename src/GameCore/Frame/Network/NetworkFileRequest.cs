using System.Globalization;
using Tarrowind.Common.Defaults;

namespace Tarrowind.GameCore.Networking;

/// <summary>Downloads a file into the folder for temporary ones. A failed download leaves nothing there.</summary>
/// <param name="fileNameTemplate">With {0} for a number. Two requests of one template must not run at the same time.</param>
/// <param name="onSuccess">Gets the path. The file is the receiver's.</param>
public class NetworkFileRequest(string fileNameTemplate, string urlString, Block<string>? onSuccess, FailBlock? onFail)
    : NetworkRequest(urlString, null, onFail)
{
    private int tempFileNumber;
    private string tempFileName = "";

    public override void Prepare()
    {
        base.Prepare();
        tempFileName = Path.Combine(DefaultPaths.TemporaryDirectory, GenerateFileName());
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
            await content.CopyToAsync(file, stop);
            return tempFileName;
        }
        catch (HttpRequestException error)
        {
            Logger.Error(nameof(NetworkFileRequest), error.GetBaseException().Message);
            return "";
        }
    }

    protected override void Receive(string content)
    {
        if (content.Length == 0)
        {
            ProcessError(-1, $"Something went wrong with file-request: {Url}");
            return;
        }

        DownloadFinished();
        onSuccess.SafeInvoke(content);
    }

    protected override void ProcessError(long code, string? message)
    {
        File.Delete(tempFileName);
        base.ProcessError(code, message);
    }
}
