/*
 * Reads a page of the clan's chat from the server's JSON into typed items. A feed builds one item
 * per timeline entry, plus the pinned one if present, and each item holds an info object with its
 * details. The item's type tells which of those details mean anything, and the extension methods
 * sort the types into groups. Everything is fixed once read, except the collected amount of a
 * resource request, which a later transition can update.
 */
namespace Tarrowind.Clans.Model.Chat;

/// <summary>
/// The numbers are the server's and are cast straight from the JSON, so they must not be
/// renumbered. A number without a name here survives the cast as an unnamed value, so a switch over
/// the type needs a default. The global chat has its own enum, where 302 means something else.
/// </summary>
public enum ClanChatFeedItemType
{
    GlobalMessage = 301,
    UserKicked = 302,
    JoinRequest = 303,
    JoinConfirmed = 304,
    ResourceRequest = 305,
    ClanInTop = 308,
    UserPromoted = 309,
    UserDemoted = 310,
    Message = 311,
    UserLeft = 312,
    UserAccepted = 313,
    AdministrationMessage = 314,
    NewLeader = 315,
    RatingRise = 316,
    PhotoMessage = 317,
    StickerMessage = 319,
    SpendPerk = 320,
    SpentPerk = 321,
    PlayerBadge = 322,
    ClanBadge = 323,
}

public static class FeedItemTypeUtils
{
    /// <summary>
    /// Narrower than the name suggests: stickers (319), photos (317) and global messages (301)
    /// don't count, only 311.
    /// </summary>
    public static bool IsAnyMessage(this ClanChatFeedItemType type) => type == ClanChatFeedItemType.Message;

    /// <summary>Whether the item reports a change of members, applicants or roles.</summary>
    public static bool ChangesMembers(this ClanChatFeedItemType type) => type
        is ClanChatFeedItemType.JoinRequest or ClanChatFeedItemType.JoinConfirmed or ClanChatFeedItemType.UserAccepted
        or ClanChatFeedItemType.UserLeft or ClanChatFeedItemType.UserKicked
        or ClanChatFeedItemType.UserPromoted or ClanChatFeedItemType.UserDemoted;

    /// <summary>If an item of this type involves the player, they count as having seen all earlier items.</summary>
    public static bool IsDeed(this ClanChatFeedItemType type) => type
        is not (ClanChatFeedItemType.PlayerBadge or ClanChatFeedItemType.ClanBadge or ClanChatFeedItemType.NewLeader
            or ClanChatFeedItemType.SpendPerk or ClanChatFeedItemType.AdministrationMessage);
}

public sealed class ClanChatFeed(JSONNode data)
    : Feed<ClanChatFeedItemType>(data["timeline"].Select(static item => new ClanChatFeedItem(item)))
{
    /// <summary>
    /// Kept apart from FeedItems and null when nothing is pinned. A pinned item that is also in the
    /// timeline is a separate object, so an update to one doesn't reach the other.
    /// </summary>
    public ClanChatFeedItem? PinnedItem { get; } = data["sticked"].IsAbsent() ? null : new ClanChatFeedItem(data["sticked"]);

    public int NewMessages { get; } = data["filtered_count"].AsInt();
}

public sealed class ClanChatFeedItem(JSONNode node)
    : FeedItem<ClanChatFeedItemType>(node, (ClanChatFeedItemType)node["type"].AsInt())
{
    public readonly ClanChatFeedInfo info = new(node["info"]);

    public override bool IsAnyMessage() => feedType.IsAnyMessage();
}

/// <summary>The details of an item in the clan's chat. Each type fills only a few of the fields.</summary>
public sealed class ClanChatFeedInfo(JSONNode info)
{
    /// <summary>
    /// Missing texts become empty strings, so they can be compared without null checks.
    /// </summary>
    public readonly string message = info["message"].TextOr(""), stickerId = info["sticker_id"].TextOr("");

    /// <summary>Id of the moderator who kicked, promoted, demoted or accepted the player.</summary>
    public readonly string moderatorId = info["admin_id"].TextOr("");

    public readonly string requestId = info["request_id"].TextOr("");
    public readonly int resourceType = info["resource_type"].AsInt();
    public readonly long resourceId = info["resource_id"].AsLong();
    public readonly double value = info["value"].AsDouble();
    public readonly long place = info["place"].AsLong(), daysRemain = info["days_remain"].AsLong();
    public readonly long perkId = info["perk_id"].AsLong(), availablePoints = info["points"].AsLong();
    /// <summary>
    /// Both come from the same "level" field; the item's type decides which of the two applies.
    /// </summary>
    public readonly int perkLevel = info["level"].AsInt(), badgeLevel = info["level"].AsInt();
    public readonly string badgeId = info["badge_id"].TextOr("");

    /// <summary>
    /// Null when the field isn't an array, which differs from an empty array: that gives an empty
    /// list of scores.
    /// </summary>
    public readonly PlayerScore[]? playerScores = info["player_top"] is { IsArray: true } top
        ? [.. top.Select(static row => new PlayerScore(row["player_id"].TextOr(""), row["score"].AsDouble()))]
        : null;

    /// <summary>How much of <see cref="value"/> has been given so far.</summary>
    public double CurrentValue { get; private set; } = info["cur_value"].AsDouble();

    /// <summary>
    /// Takes over the collected total if the transition is for this request; others are ignored.
    /// The total replaces the old value and isn't added to it: with 4 collected, a transition
    /// reporting 7 gives 7, not 11.
    /// </summary>
    public void ApplyTransition(ResourceTransition? transition)
    {
        // A null transition yields a null id here, which can't equal requestId because that falls
        // back to an empty string. So the next line is reached only with a real transition.
        if (transition?.requestId == requestId)
            CurrentValue = transition.resourceCollected;
    }
}

public readonly record struct PlayerScore(string id, double score);
