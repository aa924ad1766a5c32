using Tarrowind.Referals;

namespace Tarrowind.Clans;

// The player's profile, score and push setting, and requests from modules.
public sealed partial class ClanCore
{
    /// <summary>When the score was last reported, or would have been if the player had a clan.</summary>
    private long lastUpdateTime;

    /// <summary>
    /// Prefix for claims of invitation rewards. Includes the player's id, as another server may use the same installation ids.
    /// </summary>
    private string InviteClaims => $"invitation/{PlayerId}/";

    public enum UpdateImportance
    {
        Default = 0,
        Important = 1,
        Force = 2,
    }

    /// <summary>If no answer comes, the game keeps the old profile and restores it on the server with its next update.</summary>
    public async Task<Reply<Null>> UpdatePlayerRequest(string nickname, Icon? icon, string country) => state.Registered
        ? await Pay(Params.updatePlayerCost, PlaceOfSpendResources.UpdatePlayer,
            () => state.Game.UpdatePlayer(nickname, IconText(icon), country))
        : Failure.Unknown;

    /// <summary>
    /// Reports the player's score to their clan. Fails if the last report is too recent for this importance.
    /// </summary>
    public async Task<Reply<Null>> UpdateScore(UpdateImportance importance = UpdateImportance.Force)
    {
        var spacing = importance switch
        {
            UpdateImportance.Default => Params.updateRequestDelay,
            UpdateImportance.Important => Params.updateRequestImportantDelay,
            _ => float.NegativeInfinity,
        };
        // The clock may have been ahead of the server's, and corrected since.
        if (Now >= lastUpdateTime && spacing > Now - lastUpdateTime)
            return Failure.Unknown;
        lastUpdateTime = Now;
        if (!state.Role.IsClanMember())
            return Failure.Unknown;

        var clanId = state.Clan!.Id;
        var game = state.Game;
        await Task.WhenAll(state.ClanModules.All.Select(static module => module.PrepareScore()));
        game.UpdateWeeklyScores();
        var score = game.Score;
        var reply = await Connection.UpdateScore(
            PlayerId, clanId, score, game.Spheres, game.WeeklySpheres, game.GenerateAdditionalScoreData());
        if (state.IsUserClan(clanId))
            state.Clan.UpdateScore(reply.Value, PlayerId, score);
        return reply.Select(static _ => Null.Value);
    }

    public async Task<Reply<Null>> SwitchPushes(bool enabled)
    {
        if (!state.IsUserInClan)
            return Failure.Unknown;
        var reply = Confirmed(await Connection.SwitchPushes(PlayerId, enabled));
        if (reply.Succeeded)
        {
            state.PushesEnabled = enabled;
            state.User?.PushesEnabled = enabled;
        }

        return reply;
    }

    /// <summary>Applies the player's own push setting in a new clan.</summary>
    public void RestorePushSetting()
    {
        if (state.User is { } user && user.PushesEnabled != state.PushesEnabled)
            SwitchPushes(state.PushesEnabled).Forget();
    }

    /// <summary>Gives the player the reward for inviting somebody. Fails if the server grants none.</summary>
    public Task<Reply<RewardTakeAnswer>> TakeInviteReward(RewardedItem item) => TakeInviteReward(item.InstallationId ?? "");

    /// <summary>
    /// Retries claims whose answer was lost. The player can't retry them if the server already lists the reward as taken.
    /// </summary>
    public async Task TakeLostInviteRewards()
    {
        foreach (var installation in Services.Claims.Open(InviteClaims))
            LogFailure(nameof(TakeLostInviteRewards), await TakeInviteReward(installation));
    }

    private async Task<Reply<RewardTakeAnswer>> TakeInviteReward(string installationId)
    {
        if (Services.Referrals() is not { } referrals)
            return new Failure(-1, "Referals not available");
        return await Services.Claims.Ask(InviteClaims + installationId, Take,
            answer => state.Game.AddHardCurrency(referrals.CalculateReward(answer.RewardCount)));

        async Task<Reply<RewardTakeAnswer>> Take()
        {
            var reply = await referrals.TakeReward(PlayerId, installationId);
            return reply.Value is { RewardCount: < 1 } ? Failure.Unknown : reply;
        }
    }

    public async Task<Reply<Null>> SendBadge(string badgeId, int badgeLevel)
    {
        var reply = await Connection.SendBadge(PlayerId, badgeId, badgeLevel);
        if (!reply.Succeeded)
            Logger.Warning(LogTag, $"SendBadge Error: [{reply.Code}] {reply.Message}");
        return Confirmed(reply);
    }

    public async Task<Reply<GetPerksAndSpheresAnswer>> GetPerksAndSpheres() =>
        state.Role.IsClanMember() ? await Connection.GetPerksAndSpheres(PlayerId) : Failure.Unknown;

    public async Task<Reply<LevelUpPerkAnswer>> LevelUpPerk(long perkId) =>
        state.Role.IsClanMember() ? await Connection.LevelUpPerk(PlayerId, perkId) : Failure.Unknown;

    public async Task<Reply<Null>> ResetPerks() =>
        state.Role.IsClanMember() ? Confirmed(await Connection.ResetPerks(PlayerId)) : Failure.Unknown;

    public Task<Reply<NetworkSuccessAnswer>> RequestResource(int resourceType, long resourceId, double amount) =>
        Connection.RequestResource(PlayerId, resourceType, resourceId, amount);

    public Task<Reply<ResourceTransition>> SendResource(string requestId, int resourceType, long resourceId, double value) =>
        Connection.SendResource(PlayerId, requestId, resourceType, resourceId, value);

    public Task<Reply<List<ClanResourceRequest>>> CheckIncomingDonations() => Connection.CheckResources(PlayerId);

    /// <summary>
    /// Collects donations. If the server refuses, it keeps them. If no answer comes, it may already count them as collected.
    /// </summary>
    public async Task<Reply<NetworkSuccessAnswer>> GrabIncomingDonations(IReadOnlyCollection<string> donationIds) =>
        donationIds.Count == 0
            ? NetworkSuccessAnswer.NotSuccess
            : LogFailure(nameof(GrabIncomingDonations), await Connection.GrabIncomingDonations(PlayerId, donationIds));
}
