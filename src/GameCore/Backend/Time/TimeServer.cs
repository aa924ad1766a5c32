using System.Globalization;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Backend;

/// <summary>Asks a server for the time. Each answer must carry the digest of a new random value, to prevent replays.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
public sealed class TimeServer(Behaviour owner, TimeModuleParams parameters, Deployment deployment)
{
    private const int TimeoutSeconds = 5;

    /// <summary>Wait between attempts.</summary>
    private const float RetrySeconds = 20;

    public TimeModuleParams Parameters => parameters;

    /// <summary>False while the game plays without any server.</summary>
    public bool HasAddress => Deployment.IsAbsolute(deployment.Resolve(parameters.Url));

    public Task WaitForNextTry() => owner.WaitFor(Wait.RealSeconds(RetrySeconds));

    /// <returns>Unix time. The code of a failure is a <see cref="ChronometerEventType"/>.</returns>
    public async Task<Reply<long>> RequestServerTime()
    {
        var salt = Random.Shared.Next().ToString(CultureInfo.InvariantCulture);
        var request = new Request(deployment.Resolve(parameters.Url)) { RequestTimeout = TimeoutSeconds };
        request.AddRequestValue(parameters.SaltKey, salt);
        var reply = await request.Send(owner);
        if (!reply.Succeeded)
            return new Failure((long)ChronometerEventType.ServerNotAvailable, reply.Message);

        var time = reply.Value!["time"].Text;
        var outKey = reply.Value["out_key"].Text;
        var digest = Security.GetMD5Hash(time + salt + deployment.TimeApiKey, Security.MD5Format.Lower);
        if (digest.Equals(outKey, StringComparison.OrdinalIgnoreCase)
            && long.TryParse(time, CultureInfo.InvariantCulture, out var now))
            return now;
        return new Failure((long)ChronometerEventType.ServerAnswerNotCorrect, "The answer fails its check");
    }

    /// <summary>Accepts any HTTP status and error code: the caller checks the answer's digest.</summary>
    private sealed class Request(string url) : NetworkGetRequest(url)
    {
        protected override bool IsRefusal(int status) => false;

        protected override Reply<JSONNode> Receive(string content)
        {
            JSONNode.TryParse(content, out var answer);
            return answer["response"];
        }
    }
}
