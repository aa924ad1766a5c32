namespace Tarrowind.Clans.ResourceShare;

/// <summary>Why a donation failed. The positive codes are the server's.</summary>
public enum GiveResourceRequestError
{
    NotEnoughResource = -2,
    Other = -1,
    NonExistentRequest = 9,
    ExpiredRequest = 12,
    DonationLimit = 13,
}

/// <param name="Transition">The progress of the request.</param>
/// <param name="Reward">Soft currency that the donor received; null if the game refused it.</param>
public sealed record DonationResult(ResourceTransition Transition, double? Reward);

public sealed partial class Warehouse
{
    private Task giving = Task.CompletedTask;

    public OutcomingDonation GetOutcomingDonation(string requestId) =>
        State.Given.GetValueOrDefault(requestId) ?? new OutcomingDonation(requestId);

    public bool CanDonate(string requestId) => GetOutcomingDonation(requestId).Count < config.resourceDonationMaxCount;

    public double CalculateGiveDonationAmount(ClanChatFeedInfo? info) => info == null
        ? 0
        : Math.Max(Math.Floor(info.value * config.resourceRequestCommonMultiplier / config.resourceDonationMaxCount), 1);

    /// <summary>
    /// Donates one share to this chat item's request. For failure codes, see <see cref="GiveResourceRequestError"/>.
    /// </summary>
    public async Task<Reply<DonationResult>> SendResource(ClanChatFeedItem? feedItem)
    {
        if (feedItem == null)
            return Failure.Unknown;
        // Makes one donation at a time. Otherwise, two could both be allowed with resources for only one.
        while (!giving.IsCompleted)
            await giving;
        var donation = Give(feedItem.info);
        giving = donation;
        return await donation;
    }

    private async Task<Reply<DonationResult>> Give(ClanChatFeedInfo info)
    {
        if (!CanDonate(info.requestId))
            return Failure.Unknown;
        var amount = CalculateGiveDonationAmount(info);
        if (!Game.CanSpendResource(info.resourceType, info.resourceId, amount))
            return new Failure((long)GiveResourceRequestError.NotEnoughResource);

        var reply = await core.SendResource(info.requestId, info.resourceType, info.resourceId, amount);
        if (reply.Failure is { } failure)
        {
            if (failure.IsRefusal)
                Note(info.requestId, config.resourceDonationMaxCount);
            return failure;
        }

        Note(info.requestId, GetOutcomingDonation(info.requestId).Count + 1);
        var reward = Game.CoinsPerSecond * config.resourceRequestRewardCPSMultiplier;
        var isRewarded = Game.AddSoftCurrency(reward);
        Badges?.UpdateRequestAnswerBadgeProgress(1);
        Game.SpendResource(info.resourceType, info.resourceId, amount);
        core.Services.Save();
        return new DonationResult(reply.Value!, isRewarded ? reward : null);
    }

    private void Note(string requestId, int count) =>
        State.Given[requestId] = new OutcomingDonation(requestId, count, core.Now);
}
