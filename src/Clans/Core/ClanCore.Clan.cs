namespace Tarrowind.Clans;

// Entering and leaving a clan, and what moderators do in it.
public sealed partial class ClanCore
{
    /// <summary>Failure code: somebody else has just changed the player's role or removed them.</summary>
    private const long RoleHasChanged = -201;

    public async Task<Reply<Null>> CreateClanRequest(ClanEdit edit)
    {
        if (state.UserStatus.InClan() || state.Clan != null)
            return Failure.Unknown;
        // The last attempt may have created the clan although its answer was lost: don't create another.
        if (!state.Validated)
        {
            if ((await Validate()).Failure is { } unknown)
                return unknown;
            if (state.Clan != null)
                return state.Role.IsAdministrator() && state.Clan.Title == edit.Title ? Null.Value : Failure.Unknown;
        }

        var reply = await Pay(Params.createClanCost, PlaceOfSpendResources.CreateClan, async () =>
        {
            var created = await LearnFromFailure(
                await Connection.CreateClan(edit, state.Game.GenerateAdditionalDataForCreateClan()));
            // If the player leads a clan now, only the answer was lost.
            return !created.Succeeded && state.Role.IsAdministrator() ? state.Clan! : created;
        });
        if (reply.Value is not { } clan)
            return reply.Failure!.Value;

        state.Analytics.OnClanCreated(clan);
        state.ClanModules.Tell(module => module.OnJoiningClan(clan));
        state.ClanModules.Tell(static module => module.OnClanCreated());
        // The clan exists and is paid for, even if it can't be loaded right now.
        if (!(await Enter(clan)).Succeeded)
            CheckCounters();
        return Null.Value;
    }

    public async Task<Reply<Null>> UpdateClanRequest(ClanEdit edit)
    {
        if (!state.Role.IsModerator())
            return Failure.Unknown;
        var reply = await Pay(Params.updateClanCost, PlaceOfSpendResources.UpdateClan, async () =>
        {
            var updated = await LearnFromFailure(await Connection.UpdateClan(edit, state.Clan!));
            // If the clan has the new settings, only the answer was lost.
            return !updated.Succeeded && ClanEdit.Equals(edit, new ClanEdit(PlayerId, state.Clan)) ? state.Clan! : updated;
        });
        if (reply.Value is not { } clan)
            return reply.Failure!.Value;

        UpdateScore().Forget();
        state.Analytics.OnClanUpdated(clan);
        return Null.Value;
    }

    public async Task<Reply<Null>> DeleteClan()
    {
        if (!state.Role.IsAdministrator())
            return Failure.Unknown;
        var clan = state.Clan!;
        var reply = await LearnFromFailure(Confirmed(await Connection.DeleteClan(clan.Id, PlayerId)));
        if (reply.Succeeded)
            Leave(clan, isDisbanded: true);
        return reply;
    }

    /// <summary>Joins the clan or, if it isn't public, applies to join.</summary>
    public async Task<Reply<Null>> JoinClan(Clan? clan)
    {
        if (clan == null || state.UserStatus.InClan())
            return Failure.Unknown;
        state.ClanModules.Tell(module => module.OnJoiningClan(clan));
        var game = state.Game;
        var reply = await LearnFromFailure(
            Confirmed(await Connection.JoinToClan(PlayerId, clan.Id, game.Score, game.GenerateAdditionalScoreData())));
        if (!reply.Succeeded)
            return reply;

        state.Analytics.OnJoinToClan(clan);
        return await LearnFromFailure(await Enter(clan));
    }

    /// <summary>Leaves the clan, or withdraws an application. If the administrator leaves, the clan is disbanded.</summary>
    public async Task<Reply<Null>> LeaveClan()
    {
        if (!state.UserStatus.InClan() || state.Clan is not { } clan)
            return Failure.Unknown;
        var isAdministrator = state.Role.IsAdministrator();
        var reply = await LearnFromFailure(Confirmed(await Connection.LeaveClan(PlayerId, clan.Id)));
        if (reply.Succeeded)
            Leave(clan, isAdministrator);
        return reply;
    }

    /// <summary>Accepts or declines an applicant, unless somebody else was faster.</summary>
    /// <returns>Whether the applicant is a member now, whoever decided.</returns>
    public async Task<Reply<bool>> AnswerApplicant(string playerId, bool isAccepted)
    {
        var reply = await (isAccepted ? PromotePlayer(playerId, ClanRole.None) : KickFromClan(playerId, ClanRole.None));
        if (reply.Failure is not { } failure)
            return isAccepted;
        return failure.Code == RoleHasChanged ? state.Clan!.GetUserClanRole(playerId).IsClanMember() : failure;
    }

    /// <param name="seen">
    /// The player's role as the moderator saw it; null for the role in the clan's record. The server refuses if it has changed.
    /// </param>
    public Task<Reply<Null>> PromotePlayer(string playerId, ClanRole? seen = null) =>
        Moderate(playerId, seen, Connection.PromoteUser, clan => clan.GetUser(playerId)?.Promote());

    /// <inheritdoc cref="PromotePlayer"/>
    public Task<Reply<Null>> DemotePlayer(string playerId, ClanRole? seen = null) =>
        Moderate(playerId, seen, Connection.DemoteUser, clan => clan.GetUser(playerId)?.Demote());

    /// <inheritdoc cref="PromotePlayer"/>
    public Task<Reply<Null>> KickFromClan(string playerId, ClanRole? seen = null) =>
        Moderate(playerId, seen, Connection.KickFromClan, clan => clan.RemoveUser(playerId));

    public async Task<Reply<ClanUser[]>> GetIncomingPlayers() =>
        state.Role.IsModerator()
            ? await LearnFromFailure(await Connection.GetIncomingPlayers(PlayerId, state.Clan!))
            : Failure.Unknown;

    /// <summary>
    /// Reloads the player's state after a failure: they may have lost their role or clan, or only the answer was lost.
    /// </summary>
    private async Task<Reply<T>> LearnFromFailure<T>(Reply<T> reply)
    {
        if (!reply.Succeeded)
        {
            state.Validated = false;
            if (LogFailure(nameof(LearnFromFailure), await Validate()).Succeeded)
                Connection.LearntOutcome();
        }

        return reply;
    }

    private async Task<Reply<Null>> Enter(Clan clan)
    {
        DropLoadsUnderWay();
        state.Validated = false;
        var reply = await LoadFullUserInfo(clan);
        if (reply.Succeeded)
        {
            RestorePushSetting();
            UpdateScore().Forget();
        }

        return reply;
    }

    private void Leave(Clan clan, bool isDisbanded)
    {
        // A validation has overtaken the reply, and the player is in another clan by now.
        if (state.Clan != null && !state.IsUserClan(clan))
            return;

        DropLoadsUnderWay();
        state.UserStatus = isDisbanded ? UserStatus.ClanDisbanded : UserStatus.Left;
        if (isDisbanded)
        {
            state.KickerId = PlayerId;
            state.ClanTitle = clan.Title;
            state.ClanIcon = clan.Icon;
            state.Analytics.OnDisbandClan(clan);
        }
        else
            state.Analytics.OnLeaveClan(clan);

        state.User = null;
        state.Clan = null;
        state.UnreadedMessageCount = 0;
        state.ClanModules.Tell(static module => module.OnClanLeaved());
    }

    /// <param name="playerId">The member or applicant concerned.</param>
    /// <param name="seen">See <see cref="PromotePlayer"/>.</param>
    /// <param name="ask">Sends the command. Receives the player's id and role, the moderator's id and the clan's.</param>
    /// <param name="apply">Makes the same change in the clan's record.</param>
    private async Task<Reply<Null>> Moderate(string playerId, ClanRole? seen,
        Func<string, ClanRole?, string, string, Task<Reply<NetworkSuccessAnswer>>> ask, Action<Clan> apply)
    {
        if (!state.Role.IsModerator())
            return Failure.Unknown;
        var clanId = state.Clan!.Id;
        var before = seen ?? RoleNow();
        var reply = await LearnFromFailure(Confirmed(await ask(playerId, before, PlayerId, clanId)));
        // A change despite a failure: somebody else was faster, or only the answer was lost.
        var hasChanged = state.Validated && state.IsUserClan(clanId) && RoleNow() != before;
        if (reply.Failure is { } failure && (failure.IsRefusal || !hasChanged))
            return hasChanged ? failure with { Code = RoleHasChanged, Advice = Texts.ClansNotifErrorRoleChanged } : failure;

        // Not needed if a reload has already brought the change.
        if (state.IsUserClan(clanId) && !hasChanged)
        {
            apply(state.Clan);
            state.Clan.RecalculateJoinRequests();
        }

        state.UserPerformImportantAction();
        return Null.Value;

        ClanRole? RoleNow() => state.Clan?.GetUser(playerId)?.Role;
    }
}
