namespace Tarrowind.Referals;

/// <summary>Invitations: the player's own link, and a reward for every friend who installs the game through it.</summary>
public interface IReferralsModule
{
    /// <summary>Empty until <see cref="LoadLink"/> has succeeded.</summary>
    string ConnectionLink { get; }

    bool HasConnectionLink => ConnectionLink.Length > 0;

    /// <summary>The reward for one friend, in hard currency.</summary>
    double InviteReward { get; }

    Task<Reply<string>> LoadLink(string? playerId);

    Task<Reply<RewardInformation>> LoadRewardInformation(string? playerId);

    /// <summary>Marks the reward as taken. Paying it is up to the caller.</summary>
    Task<Reply<RewardTakeAnswer>> TakeReward(string? playerId, string? installationId);

    double CalculateReward(int rewardCount) => Math.Max(0, InviteReward * rewardCount);
}

/// <param name="ReloadPeriod">Seconds for which a loaded list of rewards is reused.</param>
public sealed record ReferralsParameters(string Url, double InviteReward, long ReloadPeriod)
{
    public ReferralsParameters(JSONNode file)
        : this(file["url"].TextOr(""), file["invite_reward"].AsDouble(), file["reload_period"].AsLong())
    {
    }
}
