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

/// <param name="Transition">How far the request has come.</param>
/// <param name="Reward">The soft currency that the donor was thanked with; null if the game took none.</param>
public sealed record DonationResult(ResourceTransition Transition, double? Reward);

// When a donation is not answered at all, the server's tally of the player's donations shows whether it arrived. That works for
// one donation at a time.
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
    /// Gives one share to the request of this chat item. It fails with a <see cref="GiveResourceRequestError"/>.
    /// </summary>
    public async Task<Reply<DonationResult>> SendResource(ClanChatFeedItem? feedItem) =>
        feedItem == null ? Failure.Unknown : await Alone(() => Give(feedItem.info));

    /// <summary>Waits for the donations before it.</summary>
    private async Task<T> Alone<T>(Func<Task<T>> work)
    {
        while (!giving.IsCompleted)
            await giving;
        var running = work();
        giving = running;
        return await running;
    }

    private async Task<Reply<DonationResult>> Give(ClanChatFeedInfo info)
    {
        var amount = CalculateGiveDonationAmount(info);
        if (Refusal() is { } refusal)
            return refusal;
        var tally = await Settle();
        // Settling an earlier donation may have used up the stock or the last share.
        if ((tally.Failure ?? Refusal()) is { } failure)
            return failure;

        State.Open = new OpenDonation(info.requestId, info.resourceType, info.resourceId, amount, tally.Value);
        core.Services.Save();
        var reply = await core.SendResource(info.requestId, info.resourceType, info.resourceId, amount);
        if (reply.Value is { } transition)
            return new DonationResult(transition, Complete(State.Open));

        if ((GiveResourceRequestError)reply.Code is GiveResourceRequestError.NonExistentRequest
            or GiveResourceRequestError.ExpiredRequest or GiveResourceRequestError.DonationLimit)
        {
            State.Open = null;
            State.Given[info.requestId] = new OutcomingDonation(info.requestId, config.resourceDonationMaxCount, core.Now);
        }
        else if (await ReadTally() is { Succeeded: true } after && after.Value > tally.Value)
            return new DonationResult(
                new ResourceTransition(info.requestId, info.CurrentValue + amount, 0), Complete(State.Open));

        // Any other donation stays open until the next look at the tally: it may still be on its way.
        return reply.Failure!.Value;

        Failure? Refusal() =>
            !CanDonate(info.requestId) ? Failure.Unknown
            : Game.CanSpendResource(info.resourceType, info.resourceId, amount) ? null
            : new Failure((long)GiveResourceRequestError.NotEnoughResource);
    }

    private async Task<Reply<long>> ReadTally() =>
        (await core.Connection.GetClanUser(Game.PlayerId, Game.PlayerId))
            .Select(static answer => answer.user?.DonationsGiven ?? 0);

    /// <summary>Closes the open donation, if there is one, and gives the tally.</summary>
    private async Task<Reply<long>> Settle()
    {
        var tally = await ReadTally();
        if (!tally.Succeeded || State.Open is not { } open)
            return tally;
        State.Open = null;
        if (tally.Value > open.GivenBefore)
            Complete(open);
        return tally;
    }

    /// <returns>The donor's reward.</returns>
    private double? Complete(OpenDonation donation)
    {
        State.Open = null;
        var count = GetOutcomingDonation(donation.RequestId).Count + 1;
        State.Given[donation.RequestId] = new OutcomingDonation(donation.RequestId, count, core.Now);
        Game.SpendResource(donation.ResourceType, donation.ResourceId, donation.Amount);
        var reward = Game.CoinsPerSecond * config.resourceRequestRewardCPSMultiplier;
        var isRewarded = Game.AddSoftCurrency(reward);
        Badges?.UpdateRequestAnswerBadgeProgress(1);
        core.Services.Save();
        return isRewarded ? reward : null;
    }
}
