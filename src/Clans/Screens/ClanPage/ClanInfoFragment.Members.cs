using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Menus;

namespace Tarrowind.Clans.Screens.ClanPage;

// Joining and leaving, and what moderators do to members.
public sealed partial class ClanInfoFragment
{
    /// <summary>The join button shows its spinner for this long before anything else happens.</summary>
    private const float JoinDelaySeconds = 0.6f;

    private void OnUserSelected(ClanUser user, Vector2 position)
    {
        void OpenProfile() => Context.Open.ShowPlayerInfo(user.Id, user, Clan);

        if (State.IsCurrentUser(user) || !State.IsUserClan(opened) || !State.Role.IsModerator()
            || Context.Configuration.ClanInfoFragmentNotOpenContext)
        {
            OpenProfile();
            return;
        }

        var menu = new Menu.Builder().AddPlayerMenuItem(user.Id, OpenProfile, withDefaultItem: true);
        // The member's role may change while the menu is open.
        var seen = user.Role;
        if (State.Role.IsAdministrator() && seen.IsModerator())
            menu.AddDemoteItem(() => Demote(user, seen));
        else if (State.Role.IsAdministrator())
            menu.AddPromoteItem(() => Promote(user, seen));
        if (seen < State.Role)
        {
            var name = PlayerName.Of(State.ProfileCache.GetCachedPlayer(user.Id));
            menu.AddKickItem(() => Context.Ask(AlertsBuilder.CreateKickUserAlert(name, () => Kick(user, seen).Forget())));
        }

        Context.Menus.ShowContextMenu(menu.Build(), position);
    }

    private void Promote(ClanUser user, ClanRole seen) =>
        ChangeRole("PromoteUserRequest", () => Core.PromotePlayer(user.Id, seen), Texts.ClansNotifErrorPromotePlayer);

    private void Demote(ClanUser user, ClanRole seen) =>
        ChangeRole("DemoteUserRequest", () => Core.DemotePlayer(user.Id, seen), Texts.ClansNotifErrorDemotePlayer);

    private void ChangeRole(string operation, Func<Task<Reply<Null>>> request, Phrase banner) => Load(operation, async () =>
    {
        var reply = await request();
        Context.Failed(operation, reply, IsGone ? default : banner);

        // After most failures, the reloaded page shows why. A retry is only offered if the state couldn't be reloaded.
        return State.Validated ? Null.Value : reply;
    }, _ => Reload()).Forget();

    private async Task Kick(ClanUser user, ClanRole seen)
    {
        ShowLoader(default);
        var reply = await Core.KickFromClan(user.Id, seen);
        if (Context.Failed("KickUserRequest", reply, IsGone ? default : FailureCodes.KickBanner(reply.Code)) && !State.Validated)
            HideLoader();
        else if (!IsGone)
            Reload();
    }

    private void OnExitClick() => AskToLeave(next: null, () => Leave(CloseRequest).Forget(), cancelled: null);

    /// <summary>Asks for confirmation, except from applicants. An administrator who leaves disbands the clan.</summary>
    private void AskToLeave(Clan? next, Block accepted, Block? cancelled)
    {
        if (!State.Role.IsClanMember())
            accepted();
        else
            Context.Ask(State.Role.IsAdministrator()
                ? AlertsBuilder.CreateDestroyClanAlert(State.Clan!, next, accepted, cancelled)
                : AlertsBuilder.CreateLeaveClanAlert(State.Clan!, next, accepted, cancelled));
    }

    /// <summary>Leaves the player's clan, which needn't be the one shown.</summary>
    private async Task Leave(Action left)
    {
        ShowLoader(default);
        var reply = await Core.LeaveClan();

        // The player may already have been out of the clan.
        var isOut = !Context.Failed("OnExitFailed", reply) || !State.IsUserInClan;
        if (isOut)
        {
            // Goes on even if the page has been closed: a player who changes clans mustn't end up without one.
            left();
            return;
        }

        if (IsGone)
            return;

        header.JoinButton.IsBusy = false;
        Context.Warn(Texts.ClansNotifErrorClanExitFailed);
        ShowError(() => Leave(left).Forget());
        HideLoader();
    }

    private void OnJoinClick()
    {
        header.JoinButton.IsBusy = true;
        Body.Later(JoinDelaySeconds, () =>
        {
            if (State.IsUserInClan)
                AskToLeave(opened, () => ChangeClans().Forget(), () => header.JoinButton.IsBusy = false);
            else
                Join().Forget();
        }).InRealTime();
    }

    /// <summary>
    /// Leaves the player's clan for this one, if they can still join it. If it has become private, they stay where they are: they
    /// agreed to join, not just to apply.
    /// </summary>
    private async Task ChangeClans()
    {
        ShowLoader(default);
        var wasPublic = opened.IsPublic;
        var reply = await Core.GetClan(opened);
        if (IsGone)
            return;

        UpdateViews();
        if (reply.Succeeded && header.JoinButton.Active && (opened.IsPublic || !wasPublic))
        {
            await Leave(() => Join(hasLeft: true).Forget());
            return;
        }

        HideLoader();
        header.JoinButton.IsBusy = false;
        if (Context.Failed("OnClanReloadFailed", reply))
            ShowError(() => ChangeClans().Forget());
        else
            Context.Warn(Texts.ClansNotifErrorJoinClan);
    }

    /// <param name="hasLeft">Whether the player has left another clan for this one.</param>
    private async Task Join(bool hasLeft = false)
    {
        var reply = await Core.JoinClan(opened);

        // The player may already have been in the clan.
        var isIn = !Context.Failed("OnJoinFailed", reply) || State.IsUserClan(opened);
        // If the clan can't be joined any more, the page shows why. That needs no warning, unless the player has left another
        // clan for this one.
        var hasChanged = reply.Code == FailureCodes.ClanChanged;
        if (!isIn && (hasLeft || !hasChanged))
            Context.Warn(Texts.ClansNotifErrorJoinClan);
        if (IsGone)
            return;

        if (isIn)
        {
            CloseAllRequest();
            Core.CloseAllBesides<LandingClanPanel>();
            return;
        }

        header.JoinButton.EndBusy(succeeded: false);
        if (hasChanged)
        {
            Reload();
            return;
        }

        ShowError(() =>
        {
            ShowLoader(default);
            Join().Forget();
        });
        HideLoader();
    }
}
