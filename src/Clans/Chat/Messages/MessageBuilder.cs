/*
 * Maps kinds of chat items to functions that create their views, in one table per chat.
 * LandingFeedController hands the clan's table to its base class. A new kind needs an entry in its
 * chat's table as well as a view class that takes the chat's commands.
 */
namespace Tarrowind.Clans.Chat.Messages;

/// <summary>The functions that create the view for each kind of item.</summary>
public sealed class MessageViews<T> : Dictionary<T, Func<ChatCommandHandler<T>, Message<T>>> where T : struct, Enum;

/// <summary>The view of every kind of item that the chats show.</summary>
public static class MessageBuilder
{
    /// <summary>
    /// SpentPerk and SpendPerk are different kinds with different views, as are PlayerBadge and
    /// ClanBadge. With this indexer syntax a repeated key replaces the earlier entry without an
    /// error, so a slip between similar names is easy to miss.
    /// </summary>
    public static MessageViews<ClanChatFeedItemType> ClanChatMessages { get; } = new()
    {
        [ClanChatFeedItemType.Message] = static commands => new TextMessage(commands),
        [ClanChatFeedItemType.StickerMessage] = static commands => new StickerMessage(commands),
        [ClanChatFeedItemType.ResourceRequest] = static commands => new ResourceRequestMessage(commands),
        [ClanChatFeedItemType.SpentPerk] = static commands => new SpentPerkMessage(commands),
        [ClanChatFeedItemType.PlayerBadge] = static commands => new PlayerGotBadgeMessage(commands),

        [ClanChatFeedItemType.JoinConfirmed] = static commands => new JoinConfirmedMessage(commands),
        [ClanChatFeedItemType.UserLeft] = static commands => new UserLeftMessage(commands),
        [ClanChatFeedItemType.UserAccepted] = static commands => new UserAcceptedMessage(commands),
        [ClanChatFeedItemType.UserPromoted] = static commands => new UserPromotedMessage(commands),
        [ClanChatFeedItemType.UserDemoted] = static commands => new UserDemotedMessage(commands),
        [ClanChatFeedItemType.UserKicked] = static commands => new UserKickedMessage(commands),

        [ClanChatFeedItemType.AdministrationMessage] = static commands => new AdministrationMessage(commands),
        [ClanChatFeedItemType.NewLeader] = static commands => new NewLeaderMessage(commands),
        [ClanChatFeedItemType.SpendPerk] = static commands => new SpendPerkMessage(commands),
        [ClanChatFeedItemType.ClanBadge] = static commands => new ClanGotBadgeMessage(commands),
    };

    /// <summary>
    /// The table is created once and shared, and it can be changed, so an entry added at run time
    /// counts for everyone who reads it afterwards.
    /// </summary>
    public static MessageViews<GlobalChatFeedItemType> GlobalChatMessages { get; } = new()
    {
        [GlobalChatFeedItemType.GlobalMessage] = static commands => new GlobalMessage(commands),
        [GlobalChatFeedItemType.ClanMessage] = static commands => new GlobalClanMessage(commands),
    };
}
