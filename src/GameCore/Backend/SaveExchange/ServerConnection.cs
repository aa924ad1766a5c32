/*
 * Uploads a zipped save under a name, or downloads one by its name. Both commands send the signed
 * fields from MetaOf; the upload adds the archive and reads a status from the answer, while the
 * download has its own request type because its answer is raw bytes. That request builds its
 * message in Prepare, stores the bytes in Read and returns them from Receive.
 */
using Tarrowind.GameCore.Features.SaveExchange.Utils;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Features.SaveExchange.Networking;

/// <summary>
/// The numbers are compared with the status the server sends, so they must keep these values. Only
/// Error changes the result of ExportSave.
/// </summary>
public enum ExportSaveStatus
{
    Error = 0,
    NewState = 1,
    Overwritten = 2,
}

/// <summary>The two commands of the exchange server. They sign the same two texts, in opposite orders.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
/// <param name="packageName">The server's name for this game.</param>
public sealed class ServerConnection(Behaviour owner, string server, string packageName, string secret)
{
    public async Task<Reply<Null>> ExportSave(string saveName, byte[] archive)
    {
        var request = new NetworkApiRequest($"{server}/state/save", MetaOf(saveName, packageName + saveName));
        request.AddRequestValue("state_file", archive, saveName, "archive/zip");
        var reply = await request.Send(owner);
        // A failed request has no value, so the comparison is false and Select passes its failure
        // on. A missing status becomes -1, which isn't Error.
        return reply.Value?["status"].GetIntOrDefault(-1) == (int)ExportSaveStatus.Error
            ? new Failure(-1, "The server has not stored the save")
            : reply.Select(static _ => Null.Value);
    }

    /// <returns>The archive.</returns>
    public Task<Reply<byte[]>> ImportSave(string saveName) =>
        new ImportSaveNetworkRequest($"{server}/state/get-by-name", MetaOf(saveName, saveName + packageName))
        {
            MostBytes = Zipper.MostBytes,
        }.Send(owner);

    private JSONNode MetaOf(string saveName, string signedText) => JSONNode.Of(
    [
        ("state_meta[name]", saveName), ("state_meta[package_name]", packageName),
        .. RequestSigning.Sign(signedText, secret),
    ]);

    /// <summary>Posts a form. The whole response is the archive.</summary>
    private sealed class ImportSaveNetworkRequest(string url, JSONNode data) : NetworkRequest<byte[]>(url, data)
    {
        /// <summary>
        /// Carries the bytes from Read to Receive, as only text is passed between the two.
        /// </summary>
        private byte[] archive = [];

        public override void Prepare()
        {
            base.Prepare();
            var fields = Data.Names.Select(name => KeyValuePair.Create(name, Data[name].Text));
            Message = new HttpRequestMessage(HttpMethod.Post, Url) { Content = new FormUrlEncodedContent(fields) };
            Logger.Log(nameof(ImportSaveNetworkRequest), $"Start downloading file from: {Url}");
        }

        protected override async Task<string> Read(HttpContent content, CancellationToken stop)
        {
            // Throws if the body exceeds the limit, before an array is made of it.
            await content.LoadIntoBufferAsync(MostBytes, stop);
            archive = await content.ReadAsByteArrayAsync(stop);
            return "";
        }

        protected override Reply<byte[]> Receive(string content)
        {
            Logger.Log(nameof(ImportSaveNetworkRequest), $"Downloaded file size: {archive.Length / 1024}Kb");
            return archive.Length > 0 ? archive : new Failure(-1, "empty file received");
        }
    }
}
