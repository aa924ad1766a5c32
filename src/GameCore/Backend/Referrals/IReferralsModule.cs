namespace Tarrowind.Referals;

/// <summary>Invitations: the player's own link, and a reward for every friend who installs the game through it.</summary>
public interface IReferralsModule
{
    /// <summary>Empty until <see cref="LoadLink"/> has succeeded.</summary>
    string ConnectionLink { get; }

    bool HasConnectionLink => ConnectionLink.Length > 0;

    /// <summary>For one friend.</summary>
    double InviteReward { get; }

    void LoadLink(string? playerId, Block<string>? onSuccess, FailBlock? onFail);

    void LoadRewardInformation(string? playerId, Block<RewardInformation>? onSuccess, FailBlock? onFail);

    /// <summary>Marks the reward as taken. Paying it is up to the caller.</summary>
    void TakeReward(string? playerId, string? installationId, Block<RewardTakeAnswer>? onSuccess, FailBlock? onFail);

    double CalculateReward(int rewardCount) => Math.Max(0, InviteReward * rewardCount);
}

/// <param name="ReloadPeriod">Seconds for which a loaded list of rewards is used again.</param>
public sealed record ReferralsParameters(string Url, double InviteReward, long ReloadPeriod)
{
    public ReferralsParameters(JSONNode file)
        : this(file["url"].TextOr(""), file["invite_reward"].AsDouble(), file["reload_period"].AsLong())
    {
    }
}
