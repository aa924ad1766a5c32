/*
 * Reads a page of the world's or a country's chat from JSON. Each item carries the sender and
 * their clan, while its nested info holds the text and, for an advert, the advertised clan. Where
 * the text is found depends on the item's type, so the info is built with the type at hand. Absent
 * numbers read as -1 and absent texts as null.
 */
namespace Tarrowind.Clans.Model.Chat;

/// <summary>
/// Server numbers, separate from those of the clan's chat: 302 is an advert here but a kicked
/// member there.
/// </summary>
public enum GlobalChatFeedItemType
{
    GlobalMessage = 301,

    /// <summary>A member advertises their clan.</summary>
    ClanMessage = 302,
}

public static class GlobalChatFeedItemTypeUtils
{
    public static bool IsAnyMessage(this GlobalChatFeedItemType type) => type == GlobalChatFeedItemType.GlobalMessage;
}

/// <summary>A page of the global chat or of one country's.</summary>
public sealed class GlobalChatFeed(JSONNode data)
    : Feed<GlobalChatFeedItemType>(data["messages"].Select(static item => new GlobalChatFeedItem(item)));

public sealed class GlobalChatFeedItem(JSONNode node)
    : FeedItem<GlobalChatFeedItemType>(node, (GlobalChatFeedItemType)node["type"].AsInt())
{
    /// <summary>The sender's clan; -1 for none.</summary>
    public readonly long clanId = node["clan_id"].GetLongOrDefault(-1);

    public readonly string? clanTitle = node["clan_title"].GetStringOrDefault(null);

    /// <summary>JSON text, for <see cref="Icon.Build(string)"/>.</summary>
    public readonly string? clanIcon = node["clan_icon"].GetStringOrDefault(null);

    /// <summary>
    /// The type is parsed again because a field initializer can't read the inherited feedType.
    /// </summary>
    public readonly GlobalChatFeedInfo feedInfo = new(node["message"], (GlobalChatFeedItemType)node["type"].AsInt());

    public bool UserInClan => clanId != -1;

    public bool ClanDeleted { get; } = node["clan_deleted"].AsInt() == 1;

    public override bool IsAnyMessage() => feedType.IsAnyMessage();
}

/// <summary>The text of a global message and, in an advert, the clan.</summary>
public sealed class GlobalChatFeedInfo
{
    public readonly string? message, clanTitle, clanIcon, clanCountry;
    /// <summary>
    /// These stay at -1 in anything but an advert, so check the item's type before using them.
    /// </summary>
    public readonly long clanId = -1, clanJoinRequirement = -1;
    public readonly int clanAmountUsers = -1, clanLocalPlace = -1;

    public GlobalChatFeedInfo(JSONNode node, GlobalChatFeedItemType type)
    {
        if (type == GlobalChatFeedItemType.GlobalMessage)
            message = node["message"].GetStringOrDefault(null);
        // Plain messages leave here with only their text. A type unknown to this enum leaves with
        // nothing set, so message can be null.
        if (type != GlobalChatFeedItemType.ClanMessage)
            return;
        // An advert keeps its text under "text", a plain message under "message".
        message = node["text"].GetStringOrDefault(null);
        clanId = node["clan_id"].GetLongOrDefault(-1);
        clanTitle = node["title"].GetStringOrDefault(null);
        clanIcon = node["icon"].GetStringOrDefault(null);
        clanCountry = node["country"].GetStringOrDefault(null);
        clanAmountUsers = node["amount_users"].GetIntOrDefault(-1);
        clanLocalPlace = node["local_place"].GetIntOrDefault(-1);
        clanJoinRequirement = node["join_requirement"].GetLongOrDefault(-1);
    }
}
