/*
 * Turns each backend command into a request made of named values. The command methods only choose
 * the values; the private Send adds the client's version, drops values that are null, logs the
 * request and any failure, and returns the reply as it came. DownloadArchive goes its own way,
 * through a file request that writes into the client's storage folder. Both kinds pass this
 * component as the owner, so it must be alive while they run.
 */
using Tarrowind.GameCore.Networking;
using Tarrowind.Vorn.General;
using Tarrowind.Vorn.Modules.Files;
using static Tarrowind.Vorn.Networking.NetworkKeys;

namespace Tarrowind.Vorn.Networking;

/// <summary>
/// Sends commands to the backend. All are safe to repeat. Nothing is queued, and requests are abandoned when this component is
/// destroyed.
/// </summary>
internal sealed class NetworkBehaviour(State state) : Component
{
    /// <summary>
    /// Applies to archive downloads only. Commands keep the default timeout of their request class.
    /// </summary>
    private const int DownloadSeconds = 60;

    /// <summary>
    /// Built anew at each use, so it reflects the current State.
    /// </summary>
    private (string, string?)[] Identity =>
        [(kApiKey, state.Configuration.ApiKey), (kAppId, State.AppId), (kDeviceId, state.DeviceId)];

    /// <summary>
    /// Carries no identity: the client's version, added by Send, is its only value.
    /// </summary>
    public Task<Reply<JSONNode>> RequestFirstLaunch() => Send("firstcheck", null, []);

    /// <summary>
    /// The caller's parameters are the base, and the values below are added to them. State.DeviceOS
    /// serves as a parameter's name here, with the system's version as its value.
    /// </summary>
    public Task<Reply<JSONNode>> RequestVersionCheck(JSONNode parameters) => Send("version/check", parameters,
    [
        .. Identity, (kDeviceModel, state.DeviceModel), (kAppVersion, State.AppVersion), (State.DeviceOS, state.DeviceOSVersion),
        (kVornModules, state.ActiveModulesString),
    ]);

    public Task<Reply<JSONNode>> SendAdditionalAppInfo() => Send("appcheck", null,
    [
        (kApiKey, state.Configuration.ApiKey), (kAppId, State.AppId), (kAppName, State.AppName),
        (kUrlScheme, state.Configuration.UrlScheme),
    ]);

    public Task<Reply<JSONNode>> RequestRedeemCode(string code) => Send("code/use", null, [.. Identity, (kBonusCode, code)]);

    public Task<Reply<JSONNode>> RequestPrivacyPolicyAgreement(string? playerId, string? countryCode)
    {
        var randKey = Security.GetRandKey();
        // The random value is sent along, but the secret is only hashed. A null player adds
        // nothing to the text and is also left out of the request: device "d1", no player, random
        // "42" and secret "s" give the hash of "d142s".
        var key = Security.GetMD5Hash(
            state.DeviceId + playerId + randKey + state.Configuration.SecretKey, Security.MD5Format.Lower);
        return Send("privacy/agreement", null,
        [
            (kCountryCode, countryCode), (kPlayerIdentifier, playerId), .. Identity,
            (kSecurityRand, randKey), (kSecurityKey, key),
        ]);
    }

    /// <returns>The path of the downloaded file, which the caller deletes.</returns>
    public Task<Reply<string>> DownloadArchive(string address) =>
        new VornNetworkFileRequest(address, state.StorageDirectory)
        {
            RequestTimeout = DownloadSeconds, MostBytes = Unzipper.MaxBytes,
        }.Send(this);

    private async Task<Reply<JSONNode>> Send(string command, JSONNode? parameters, (string Name, string? Value)[] members)
    {
        var request = new NetworkApiRequest($"{state.Configuration.ApiUrl}/{command}", parameters)
        {
            IsRepeatable = state.Configuration.KnowsRepeats,
        };
        request.AddRequestValue(kVornVersion, state.Configuration.Version);
        foreach (var (name, value) in members.Where(static member => member.Value != null))
            request.AddRequestValue(name, value);
        // Logged after the last value is added, so that the line shows the whole request.
        // LogRequest masks keys and codes.
        Logger.LogRequest(request.Url, request.Data);
        var reply = await request.Send(this);
        if (!reply.Succeeded)
            Logger.LogError(reply.Code, reply.Message);
        return reply;
    }

    /// <param name="folder">The client's own folder, so that the next download overwrites what a killed game has left.</param>
    private sealed class VornNetworkFileRequest(string address, string folder)
        : NetworkFileRequest("vorn_archive_{0}.tmp", address)
    {
        /// <summary>
        /// Kept from PrepareFinished, because DownloadFinished isn't given the file's name.
        /// </summary>
        private string path = "";

        protected override string Folder => folder;

        protected override void PrepareFinished(string filename)
        {
            path = filename;
            Logger.LogMessage($"Start downloading file {path} from: {Url}");
        }

        /// <summary>
        /// The file must still exist here, as its length is read even when logging is off. Whole
        /// kilobytes are shown: 1500 bytes give 1Kb.
        /// </summary>
        protected override void DownloadFinished() =>
            Logger.LogMessage($"Downloaded file size: {new FileInfo(path).Length / 1024}Kb");
    }
}
