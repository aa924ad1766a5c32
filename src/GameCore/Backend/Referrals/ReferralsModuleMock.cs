namespace Tarrowind.Referals;

/// <summary>Made-up friends for work on the invitation screens. It asks no server and answers at once.</summary>
public sealed class ReferralsModuleMock(ReferralsParameters parameters, TimeProvider date, Random random) : IReferralsModule
{
    private const int NewestSeconds = 7200, OldestSeconds = DateUtils.DaysInWeek * DateUtils.SecondsInDay;

    public string ConnectionLink { get; private set; } = "";

    public double InviteReward => parameters.InviteReward;

    public void LoadLink(string? playerId, Block<string>? onSuccess, FailBlock? onFail) =>
        onSuccess.SafeInvoke(ConnectionLink = "https://tarrowind.example/invite/sample");

    public void LoadRewardInformation(string? playerId, Block<RewardInformation>? onSuccess, FailBlock? onFail) =>
        onSuccess.SafeInvoke(new RewardInformation(JSONNode.Of(
            ("rewarded_list", Several(random.Next(10), Install)),
            ("clicked_list", Several(random.Next(5), () => JSONNode.Of(("click_timestamp", Lately())))))));

    public void TakeReward(string? playerId, string? installationId, Block<RewardTakeAnswer>? onSuccess, FailBlock? onFail)
    {
        var count = random.Next(1, 8);
        onSuccess.SafeInvoke(new RewardTakeAnswer(JSONNode.Of(("reward_count", count), ("rewards", Several(count, Install)))));
    }

    private static JSONNode Several(int count, Func<JSONNode> make) =>
        JSONNode.Array(Enumerable.Range(0, count).Select(_ => make()));

    private JSONNode Install() => JSONNode.Of(
        ("installer_id", random.Next(1, 20)), ("install_timestamp", Lately()),
        ("installation_id", random.Next(1, 20)), ("status", random.NextDouble() > 0.67));

    private long Lately() => date.GetUtcNow().ToUnixTimeSeconds() - random.Next(NewestSeconds, OldestSeconds);
}
