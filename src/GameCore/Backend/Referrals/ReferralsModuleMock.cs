/*
 * Builds random answers in the shape of the server's JSON and passes them through the same
 * constructors as real ones, so parsing is exercised too. Ids are not checked, and nothing is
 * remembered but the link. A claim therefore doesn't change the next list, which is drawn afresh.
 */
namespace Tarrowind.Referals;

/// <summary>Made-up friends for work on the invitation screens. It asks no server and answers at once.</summary>
public sealed class ReferralsModuleMock(ReferralsParameters parameters, TimeProvider date, Random random) : IReferralsModule
{
    private const int NewestSeconds = 7200, OldestSeconds = DateUtils.DaysInWeek * DateUtils.SecondsInDay;

    public string ConnectionLink { get; private set; } = "";

    public double InviteReward => parameters.InviteReward;

    public Task<Reply<string>> LoadLink(string? playerId) =>
        Task.FromResult<Reply<string>>(ConnectionLink = "https://tarrowind.example/invite/sample");

    public Task<Reply<RewardInformation>> LoadRewardInformation(string? playerId) =>
        Task.FromResult<Reply<RewardInformation>>(new RewardInformation(JSONNode.Of(
            ("rewarded_list", Several(random.Next(10), Install)),
            ("clicked_list", Several(random.Next(5), () => JSONNode.Of(("click_timestamp", Lately())))))));

    public Task<Reply<RewardTakeAnswer>> TakeReward(string? playerId, string? installationId)
    {
        // From 1 to 7, used for both the count and the list so that the two agree.
        var count = random.Next(1, 8);
        return Task.FromResult<Reply<RewardTakeAnswer>>(
            new RewardTakeAnswer(JSONNode.Of(("reward_count", count), ("rewards", Several(count, Install)))));
    }

    private static JSONNode Several(int count, Func<JSONNode> make) =>
        JSONNode.Array(Enumerable.Range(0, count).Select(_ => make()));

    /// <summary>
    /// Ids run from 1 to 19 and may repeat within a list; about a third of the installs count as
    /// taken.
    /// </summary>
    private JSONNode Install() => JSONNode.Of(
        ("installer_id", random.Next(1, 20)), ("install_timestamp", Lately()),
        ("installation_id", random.Next(1, 20)), ("status", random.NextDouble() > 0.67));

    /// <summary>
    /// At least two hours old, and less than a week.
    /// </summary>
    private long Lately() => date.GetUtcNow().ToUnixTimeSeconds() - random.Next(NewestSeconds, OldestSeconds);
}
