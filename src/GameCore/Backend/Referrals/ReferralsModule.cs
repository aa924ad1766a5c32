/*
 * Asks the referral server for a player's invitation link and list of rewards, and claims the
 * reward for one install. Each call checks its ids first and sends nothing when one is missing.
 * The link and the list are kept in fields, so later calls can be answered from memory, and a
 * verified claim updates the kept list in place. Only the two reward requests are signed; the
 * claim's answer must also carry a matching digest.
 */
using Tarrowind.GameCore.Networking;

namespace Tarrowind.Referals;

/// <summary>The client of the referral server. The link is loaded once, the list of rewards once per reload period.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
public sealed class ReferralsModule(
    ReferralsParameters parameters, Deployment deployment, ChronometerFeature clock, Behaviour owner) : IReferralsModule
{
    private static readonly Failure noPlayer = new(-1, "Incorrect PlayerId");

    /// <summary>
    /// Callers are given this same object, so a reward marked as taken in TakeReward also shows in
    /// a list they already hold.
    /// </summary>
    private RewardInformation? rewardInformation;
    private long rewardInfoLoadTime;
    /// <summary>
    /// Null until OnGameConnected supplies it; claims made before that post no events.
    /// </summary>
    private IAnalyticsAdapter? analytics;

    public string ConnectionLink { get; private set; } = "";

    public double InviteReward => parameters.InviteReward;

    public void OnGameConnected(IAnalyticsAdapter? analyticsAdapter) => analytics = analyticsAdapter;

    public async Task<Reply<string>> LoadLink(string? playerId)
    {
        if (string.IsNullOrEmpty(playerId))
            return noPlayer;
        if (ConnectionLink.Length > 0)
            return ConnectionLink;

        var request = new NetworkGetRequest(AddressOf("player/get-link"), JSONNode.Of(("player_id", playerId)))
        {
            IsRepeatable = deployment.KnowsRepeats,
        };
        // An answer without a link leaves this empty, so the next call asks the server again.
        return (await request.Send(owner)).Select(response => ConnectionLink = response["link"].TextOr(""));
    }

    public async Task<Reply<RewardInformation>> LoadRewardInformation(string? playerId)
    {
        if (string.IsNullOrEmpty(playerId))
            return noPlayer;
        // With a period of 60 and a load at 1000, calls up to 1059 reuse the list and one at 1060
        // asks again.
        if (rewardInformation != null && clock.ActualTime - rewardInfoLoadTime < parameters.ReloadPeriod)
            return rewardInformation;

        var request = new NetworkApiRequest(AddressOf("player/get-reward-list"),
            JSONNode.Of([("player_id", playerId), .. RequestSigning.Sign(playerId, deployment.ReferralsSecret)]))
        {
            IsRepeatable = deployment.KnowsRepeats,
        };
        var reply = (await request.Send(owner)).Select(static response => new RewardInformation(response));
        // A failed load keeps the old list and its time, so the next call tries again.
        if (reply.Succeeded)
        {
            rewardInformation = reply.Value;
            rewardInfoLoadTime = clock.ActualTime;
        }

        return reply;
    }

    public async Task<Reply<RewardTakeAnswer>> TakeReward(string? playerId, string? installationId)
    {
        if (string.IsNullOrEmpty(playerId) || string.IsNullOrEmpty(installationId))
            return new Failure(-1, "Incorrect incoming data");

        var form = JSONNode.Of(
        [
            ("player_id", playerId), ("ids", JSONNode.Array(installationId)),
            .. RequestSigning.Sign(installationId + playerId, deployment.ReferralsSecret),
        ]);
        var request = new NetworkApiRequest(AddressOf("player/take-reward-for-list"), form)
        {
            IsRepeatable = deployment.KnowsRepeats,
        };
        var reply = await request.Send(owner);
        if (reply.Failure is { } failure)
            return failure;

        // The count is worth crystals, so the answer must carry the server's check value.
        var answer = new RewardTakeAnswer(reply.Value!);
        // Read back from the signed form, which ties the digest to this request: an answer made
        // for another rand_key doesn't match.
        var randKey = form["rand_key"].Text;
        var check = $"{randKey}{deployment.ReferralsCheckWord}{playerId}{answer.RewardCount}{deployment.ReferralsSecret}";
        var digest = Security.GetMD5Hash(check, Security.MD5Format.Lower);
        if (!digest.Equals(reply.Value!["out_key"].Text, StringComparison.OrdinalIgnoreCase))
            return new Failure(-1, "Parse server answer error");

        rewardInformation?.Validate(answer);
        analytics?.PostEvent("invite_friends", null, default);
        analytics?.AddUserProfileCounter("Приглашенные друзья", 1);
        return answer;
    }

    private string AddressOf(string command) => $"{deployment.Resolve(parameters.Url)}/{command}";
}
