/*
 * Sends messages, stickers and adverts, pins messages and loads timelines for the clan, world and
 * country chats. Calls that can be refused locally return a failure without contacting the server.
 * Replies then pass through helpers that mark the state as out of date on a lost membership and,
 * for timelines, record what has been read. Successful posts are also counted in analytics, and
 * some are announced to the clan modules. The chats share one last item id and one unread count.
 */
namespace Tarrowind.Clans;

// The chats. Callers must also check the success flag in the reply: if it's false, the server has rejected the message.
public sealed partial class ClanCore
{
    /// <summary>Chat error code: the player is no longer in the clan.</summary>
    private const int StaleMembership = 9;

    /// <summary>
    /// Blank text or a player outside a clan fails at once, without a request.
    /// </summary>
    public async Task<Reply<NetworkSuccessAnswer>> SendMessage(ChatMessage message)
    {
        if (!message.HasMessage || !state.Role.IsClanMember())
            return Failure.Unknown;
        // A player without a nickname gets a temporary one made from their id and put into words
        // by the Say service.
        var nickname = state.Game.Nickname is { Length: > 0 } own
            ? own
            : Services.Say(ValidateHelper.PlayerIdToTempNick(PlayerId));
        // The copy made by "with" leaves the caller's message unchanged, so it can be sent again.
        var reply = InvalidateIfStale(
            await Connection.SendMessage(message with { SenderId = PlayerId, SenderNickname = nickname }));
        if (reply.Succeeded)
        {
            state.ClanModules.Tell(static module => module.OnMessageSent());
            state.Analytics.AddClansMessageToUserProfile();
        }

        return reply;
    }

    public async Task<Reply<NetworkSuccessAnswer>> SendSticker(string stickerId)
    {
        var reply = InvalidateIfStale(await Connection.SendSticker(PlayerId, stickerId));
        if (reply.Succeeded)
        {
            state.Analytics.AddStickerMessageToUserProfile();
            state.ClanModules.Tell(module => module.OnStickerSent(stickerId));
        }

        return reply;
    }

    /// <summary>
    /// Needs visible text and a country, but no clan membership.
    /// </summary>
    public async Task<Reply<NetworkSuccessAnswer>> SendGlobalChatMessage(string? country, ChatMessage message)
    {
        if (!message.HasMessage || string.IsNullOrEmpty(country))
            return Failure.Unknown;
        // Modules hear of the accepted post inside ReportGlobalPost, so before OnMessageSent
        // below.
        var reply = ReportGlobalPost(await Connection.SendGlobalMessage(message with { SenderId = PlayerId }, country));
        if (reply.Succeeded)
        {
            state.ClanModules.Tell(static module => module.OnMessageSent());
            state.Analytics.AddGlobalMessageToUserProfile();
        }

        return reply;
    }

    /// <summary>Advertises the player's clan in the global chat.</summary>
    public async Task<Reply<NetworkSuccessAnswer>> SendClan(string country, string message)
    {
        if (!state.Role.IsClanMember())
            return Failure.Unknown;
        var reply = ReportGlobalPost(await Connection.SendClan(PlayerId, country, message));
        if (reply.Succeeded)
            state.Analytics.AddGlobalClanMessageToUserProfile();
        return reply;
    }

    /// <summary>
    /// The role check comes first because the clan's id is read without a null check. It also
    /// spares the server a request that the player has no right to make.
    /// </summary>
    public async Task<Reply<Null>> PinMessage(long timelineId) => state.Role.IsModerator()
        ? await LearnFromFailure(Confirmed(await Connection.PinMessage(PlayerId, state.Clan!.Id, timelineId)))
        : Failure.Unknown;

    public async Task<Reply<Null>> UnpinMessage() => state.Role.IsModerator()
        ? await LearnFromFailure(Confirmed(await Connection.UnpinMessage(PlayerId, state.Clan!.Id)))
        : Failure.Unknown;

    public async Task<Reply<ClanChatFeed>> GetTimeline(int page, FeedFilterSet filters = default)
    {
        if (!state.Role.IsClanMember())
            return Failure.Unknown;

        // The membership check above is what allows Clan to be used as non-null.
        var reply = await Connection.GetTimeline(PlayerId, state.Clan!.Id, filters, page);
        // The type arguments are spelled out because the compiler can't infer the item type from a
        // constraint.
        return MarkRead<ClanChatFeed, ClanChatFeedItemType>(page, reply);
    }

    /// <summary>
    /// Open to players without a clan, so the role isn't checked.
    /// </summary>
    public async Task<Reply<GlobalChatFeed>> GetGlobalTimeline(int page) =>
        MarkRead<GlobalChatFeed, GlobalChatFeedItemType>(page, await Connection.GetGlobalTimeline(PlayerId, page));

    public async Task<Reply<GlobalChatFeed>> GetRegionTimeline(int page, string country) =>
        MarkRead<GlobalChatFeed, GlobalChatFeedItemType>(page, await Connection.GetRegionTimeline(PlayerId, country, page));

    /// <summary>Marks the state as out of date if the player is no longer in the clan, so that it is reloaded.</summary>
    private Reply<T> InvalidateIfStale<T>(Reply<T> reply)
    {
        // Only sets the flag. The reply is returned unchanged, so the caller still sees the
        // failure.
        if (reply.Code == StaleMembership)
            state.Validated = false;
        return reply;
    }

    /// <summary>
    /// Shared by messages and adverts in the global chat, so that modules learn of both in the same
    /// way.
    /// </summary>
    private Reply<NetworkSuccessAnswer> ReportGlobalPost(Reply<NetworkSuccessAnswer> reply)
    {
        // Looks at the success flag, not just at whether a reply came, so a post that the server
        // rejected isn't announced.
        if (reply.Value is { success: true })
            state.ClanModules.Tell(static module => module.OnGlobalPostAccepted());
        return InvalidateIfStale(reply);
    }

    /// <summary>
    /// Applied to every timeline reply. A failed load changes neither the last id nor the unread
    /// count.
    /// </summary>
    private Reply<TFeed> MarkRead<TFeed, TType>(int page, Reply<TFeed> reply) where TFeed : Feed<TType> where TType : struct, Enum
    {
        if (reply.Value is not { } feed)
            return InvalidateIfStale(reply);
        // Appending the old id keeps the value from going backwards and gives Max something to
        // work on when the page is empty. With 120 stored, an older page with ids 95 to 110 leaves
        // 120, and a new page reaching 131 raises it to 131.
        state.LastFeedItemId = feed.FeedItems.Select(static item => item.id).Append(state.LastFeedItemId).Max();
        // On purpose for all chats: reading the world chat clears the clan's unread count too.
        if (page <= 1)
            state.UnreadedMessageCount = 0;
        return reply;
    }
}
