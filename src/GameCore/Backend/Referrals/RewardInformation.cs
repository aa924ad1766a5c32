namespace Tarrowind.Referals;

/// <summary>One install made through the player's link.</summary>
public sealed class RewardedItem(JSONNode item)
{
    public string? InstallerId { get; private set; } = item["installer_id"].GetStringOrDefault(null);

    /// <summary>Unix time.</summary>
    public long InstallTimestamp { get; private set; } = item["install_timestamp"].AsLong();

    public string? InstallationId { get; } = item["installation_id"].GetStringOrDefault(null);

    public bool RewardTaken { get; private set; } = item["status"].AsBool();

    public void Take() => RewardTaken = true;

    /// <summary>Updates this from a later report of the same install.</summary>
    public void Validate(RewardedItem other)
    {
        if (other.InstallationId != InstallationId)
            return;
        if (!string.IsNullOrEmpty(other.InstallerId))
            InstallerId = other.InstallerId;
        if (other.InstallTimestamp > 0)
            InstallTimestamp = other.InstallTimestamp;
        RewardTaken = other.RewardTaken;
    }
}

/// <summary>Clicks and installs through the player's link.</summary>
public sealed class RewardInformation(JSONNode response)
{
    public IReadOnlyList<RewardedItem> RewardedItems { get; } =
        [.. response["rewarded_list"].Select(static item => new RewardedItem(item))];

    /// <summary>Unix times.</summary>
    public IReadOnlyList<long> ClickTimestamps { get; } =
        [.. response["clicked_list"].Select(static click => click["click_timestamp"].AsLong())];

    public int NotTakenCount => RewardedItems.Count(static item => !item.RewardTaken);

    /// <summary>Brings the list up to date with rewards that were just taken.</summary>
    public void Validate(RewardTakeAnswer? answer)
    {
        if (answer is not { RewardCount: not 0 })
            return;
        foreach (var item in RewardedItems)
            if (answer.Rewards.LastOrDefault(reward => reward.InstallationId == item.InstallationId) is { } taken)
                item.Validate(taken);
    }
}

public sealed class RewardTakeAnswer(JSONNode response)
{
    /// <summary>How many rewards to pay to the player.</summary>
    public int RewardCount { get; } = response["reward_count"].AsInt();

    public IReadOnlyList<RewardedItem> Rewards { get; } = [.. response["rewards"].Select(static item => new RewardedItem(item))];
}
