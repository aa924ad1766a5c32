using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.ResourceShare;
using Tarrowind.Clans.Screens.Menus;

namespace Tarrowind.Clans.Chat;

/// <summary>
/// Handles the player's actions on a chat's messages: menus, moderators' commands, gifts and links to other screens.
/// </summary>
public sealed class ChatCommandHandler<T>(ClansContext context, FeedController<T> feed, LoaderController loader)
    where T : struct, Enum
{
    public ClansContext Context => context;

    public string CurrentPlayerId => State.ProfileCache.LocalPlayer.Id;

    private ClanCore Core => context.Core;

    private IState State => context.State;

    private LandingFeedController? ClanChat => feed as LandingFeedController;

    /// <summary>Opens a menu of what the player's and the author's roles allow. The server checks the roles again.</summary>
    public void TryShowContextMenu(FeedItem<T> item, Vector2 clickPos)
    {
        if (!State.IsUserInClan)
            return;

        var menu = new Menu.Builder();
        var author = item.playerId;
        var own = State.Role;
        if (author != CurrentPlayerId)
        {
            var theirs = State.Clan!.GetUserClanRole(author);
            menu.AddPlayerMenuItem(author, () => OpenPlayerProfile(author, clan: null), withDefaultItem: true);
            if (theirs.IsClanMember())
            {
                menu.AddAnswerItem(() => AnswerToPlayer(author));
                if (own.IsAdministrator() && theirs.IsModerator())
                    menu.AddDemoteItem(() => DemotePlayerFromContextMenu(author, theirs));
                else if (own.IsAdministrator())
                    menu.AddPromoteItem(() => PromotePlayerFromContextMenu(author, theirs));
                if (own.IsAdministrator() || own.IsModerator() && !theirs.IsModerator())
                    menu.AddKickItem(() => KickPlayerFromContextMenu(author, theirs));
            }
        }

        if (own.IsModerator() && item.IsAnyMessage())
        {
            if (item.id == ClanChat?.CurrentFixedMessage?.id)
                menu.AddUnpinMessageItem(() => Unpin(item.id));
            else
                menu.AddPinMessageItem(() => PinMessageFromContextMenu(item.id));
        }

        context.Menus.ShowContextMenu(menu.Build(), clickPos);
    }

    /// <param name="playerId">The message's author.</param>
    /// <param name="clanId">Null for an author without a clan: their profile opens without a menu.</param>
    /// <param name="clickPos">The click's screen position.</param>
    public void TryShowGlobalContextMenu(string playerId, string? clanId, Vector2 clickPos)
    {
        if (playerId == CurrentPlayerId)
            return;

        if (clanId == null)
        {
            OpenPlayerProfile(playerId, clan: null);
            return;
        }

        context.Menus.ShowContextMenu(new Menu.Builder()
            .AddPlayerMenuItem(playerId, () => OpenPlayerProfile(playerId, clanId).Forget(), withDefaultItem: true)
            .AddClanItem(() => OpenPlayerClan(clanId).Forget())
            .Build(), clickPos);
    }

    /// <returns>False if there is no menu, as the player isn't a moderator.</returns>
    public bool TryShowPinnedMessageContextMenu(Vector2 clickPos, bool canRolldown, Action onExpand)
    {
        if (!State.Role.IsModerator())
            return false;

        var seen = ClanChat?.CurrentFixedMessage?.id;
        var menu = new Menu.Builder().AddUnpinMessageItem(() => Unpin(seen));
        context.Menus.ShowContextMenu((canRolldown ? menu.AddExpandPinnedMessageItem(onExpand) : menu).Build(), clickPos);
        return true;
    }

    /// <param name="playerId">The member concerned.</param>
    /// <param name="seen">Their role when the menu was opened: see <see cref="ClanCore.PromotePlayer"/>.</param>
    public void PromotePlayerFromContextMenu(string playerId, ClanRole? seen = null) => Moderate(
        nameof(PromotePlayerFromContextMenu), () => Core.PromotePlayer(playerId, seen), Texts.ClansNotifErrorPromotePlayer)
        .Forget();

    /// <inheritdoc cref="PromotePlayerFromContextMenu"/>
    public void DemotePlayerFromContextMenu(string playerId, ClanRole? seen = null) => Moderate(
        nameof(DemotePlayerFromContextMenu), () => Core.DemotePlayer(playerId, seen), Texts.ClansNotifErrorDemotePlayer).Forget();

    /// <inheritdoc cref="PromotePlayerFromContextMenu"/>
    public void KickPlayerFromContextMenu(string playerId, ClanRole? seen = null) => AskToKick(playerId, () => Moderate(
        nameof(KickPlayerFromContextMenu), () => Core.KickFromClan(playerId, seen), FailureCodes.KickBanner).Forget(), null);

    public void PinMessageFromContextMenu(long timelineId) => Moderate(
        nameof(PinMessageFromContextMenu), () => Core.PinMessage(timelineId), Texts.ClansErrorCommonTitle).Forget();

    public void UnpinMessageFromContextMenu() =>
        Moderate(nameof(UnpinMessageFromContextMenu), Core.UnpinMessage, Texts.ClansErrorCommonTitle).Forget();

    public async Task PlayerAccept(JoinRequestMessage message)
    {
        message.Interactable = false;
        message.Interactable = !await Moderate(
            "AcceptPlayer", () => Core.AnswerApplicant(message.FeedItem.playerId, isAccepted: true),
            Texts.ClansNotifErrorAcceptPlayer);
    }

    public void PlayerDeny(JoinRequestMessage message)
    {
        var playerId = message.FeedItem.playerId;
        message.Interactable = false;
        AskToKick(playerId, () => Deny().Forget(), () => message.Interactable = true);

        async Task Deny() => message.Interactable = !await Moderate(
            nameof(PlayerDeny), () => Core.AnswerApplicant(playerId, isAccepted: false), FailureCodes.DeclineBanner);
    }

    /// <summary>Donates to a request. Shows the player any reward for it, or why it failed.</summary>
    /// <returns>Whether it succeeded. If so, the item has the new amount.</returns>
    public async Task<bool> SendResource(ClanChatFeedItem item)
    {
        var reply = await State.Warehouse!.SendResource(item);
        if (context.Failed(nameof(SendResource), reply))
        {
            context.Inform((GiveResourceRequestError)reply.Code switch
            {
                GiveResourceRequestError.NonExistentRequest or GiveResourceRequestError.ExpiredRequest
                    or GiveResourceRequestError.Other => Texts.ClansNotifErrorDonationExpired,
                GiveResourceRequestError.DonationLimit => Texts.ClansNotifErrorGiveLimited,
                GiveResourceRequestError.NotEnoughResource => Texts.ClansNotifErrorResNotEnough,
                _ => Texts.ClansErrorCommonTitle,
            });
            return false;
        }

        item.info.ApplyTransition(reply.Value!.Transition);
        if (reply.Value.Reward is { } reward)
            context.ShowSuccess(Texts.ClansNotifDonationReward(AmountToPrettyString(reward)));
        return true;
    }

    public void AnswerToPlayer(string playerId) =>
        ClanChat?.Chating.AnswerToPlayer(new MentionedPlayer(playerId, NameOf(playerId)));

    public void OpenPlayerProfile(string playerId, Clan? clan) => context.Open.ShowPlayerInfo(playerId, null, clan);

    /// <summary>Opens the profile with the player's clan, or without it if it can't be loaded.</summary>
    public async Task OpenPlayerProfile(string playerId, string? clanId)
    {
        var clan = clanId == null ? null : await LoadClan(clanId);
        if (feed.IsRunning)
            OpenPlayerProfile(playerId, clan);
    }

    public async Task OpenPlayerClan(string clanId)
    {
        var clan = await LoadClan(clanId);
        if (!feed.IsRunning)
            return;

        if (clan != null)
            OpenClanInfo(clan);
        else
            context.Warn(Texts.ClansErrorCommonTitle);
    }

    public void OpenClanInfo(Clan clan) => context.Open.ShowClanInfo(clan, InfoType.Info);

    public void OpenClanUpgrades(Clan? clan)
    {
        if (State.IsUserClan(clan))
            context.Open.ShowClanInfo(clan!, InfoType.Upgrades);
    }

    public void OpenRequests() => context.Open.ShowResourceRequests();

    public void OpenStorage() => context.Open.ShowResourceTake();

    public string AmountToPrettyString(double amount) => State.Game.AmountToPrettyString(amount);

    /// <summary>Covers the panel with the loader if the work takes long.</summary>
    internal async Task<TResult> WithLoader<TResult>(Task<TResult> work)
    {
        if (!feed.IsGone)
            loader.ShowAfterDelay(work, FeedController<T>.LoaderDelay);
        var result = await work;
        if (!feed.IsGone)
            loader.Hide(work);
        return result;
    }

    private string NameOf(string playerId) => State.ProfileCache.GetCachedPlayer(playerId).Nickname is { Length: > 0 } nickname
        ? nickname
        : Core.Services.Say(ValidateHelper.PlayerIdToTempNick(playerId));

    private void AskToKick(string playerId, Block onAccept, Block? onCancel) =>
        context.Ask(AlertsBuilder.CreateKickUserAlert(NameOf(playerId), onAccept, onCancel));

    /// <summary>Unpins the message, unless another moderator has replaced it while the menu was open.</summary>
    private void Unpin(long? seen)
    {
        if (ClanChat?.CurrentFixedMessage?.id == seen)
            UnpinMessageFromContextMenu();
    }

    private Task<bool> Moderate<TResult>(string name, Func<Task<Reply<TResult>>> command, Phrase banner) =>
        Moderate(name, command, _ => banner);

    /// <param name="banner">Returns the message for a failure code.</param>
    /// <returns>Whether the command succeeded.</returns>
    private async Task<bool> Moderate<TResult>(string name, Func<Task<Reply<TResult>>> command, Func<long, Phrase> banner)
    {
        // The menu may have been open since before the player was demoted.
        if (!State.Role.IsModerator())
        {
            context.Warn(Texts.ClansNotifErrorNoRight);
            return false;
        }

        var reply = await WithLoader(command());
        var isDone = !context.Failed(name, reply, banner(reply.Code));
        // Reloads after failures too, unless there's no connection: the chat may be out of date, or only the answer was lost.
        if (isDone || State.Validated)
            feed.ReloadFeed(updateLastFeedId: false, showLoader: true);
        return isDone;
    }

    private async Task<Clan?> LoadClan(string clanId) => (await WithLoader(State.ClanCache.LoadClanAsync(clanId))).Value;
}
