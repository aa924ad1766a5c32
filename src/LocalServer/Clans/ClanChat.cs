/*
 * Serves the clan chat from the rows of the table "items", which also holds entries such as badges
 * and resource requests. Each command first has the roster check the player's membership or role,
 * and uses the clan id of the member that this returns. New entries go through the timeline, while
 * the pinned message is an item id in the clan's own row, with 0 for none. Read also writes: it
 * moves the member's read mark and notes them as online.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>A clan's own chat: reading, writing and the pinned message.</summary>
internal sealed class ClanChat(ClanRules rules, Roster roster, Timeline timeline, Sharing sharing, Database database)
{
    private const int MaxFilters = 32;
    /// <summary>
    /// States that the client sends per item type. A type with any other state, or with no filter,
    /// is shown in full.
    /// </summary>
    private const int Hide = 0;
    private const int OnlyOwn = 1;

    /// <summary>Marks the reader as online and, on the first page, everything as read.</summary>
    public JsonObject Read(Request request)
    {
        var member = RequireMember(request.Text("player_id"), request.Integer("clan_id"));
        // Groups the types by state. With type 3 in state 0 and type 5 in state 1, items of type 3
        // are left out and those of type 5 appear if the reader made them. A lookup returns an
        // empty sequence for a missing state, so a request without filters needs no special case.
        var filters = request.List("filter", MaxFilters, "[type]")
            .Select((_, i) => (Type: request.Integer($"filter[{i}][type]"), State: request.Integer($"filter[{i}][state]")))
            .ToLookup(filter => filter.State, filter => filter.Type);
        var skipped = request.Skipped(Timeline.PageSize);

        // Limits how far back a reader can page: from MaxPages full pages on, the list is empty
        // and no query runs.
        var items = skipped >= Timeline.MaxPages * Timeline.PageSize ? [] : database.All<Item>(
            $"""
            SELECT * FROM items
            WHERE clan_id = @ClanId AND type NOT IN @hidden AND (type NOT IN @onlyOwn OR player_id = @PlayerId)
            ORDER BY id DESC LIMIT {Timeline.PageSize} OFFSET @skipped
            """,
            new { member.ClanId, member.PlayerId, hidden = filters[Hide], onlyOwn = filters[OnlyOwn], skipped });
        // Loaded separately, because the pinned message may be on another page or of a type that
        // the reader filters out.
        var pinned = database.First<Item>(
            "SELECT * FROM items WHERE id = (SELECT pinned_item FROM clans WHERE id = @ClanId)", new { member.ClanId });
        // Must be counted before LastRead moves below, or the first page would report nothing as
        // unread. Covers this page after filtering, without the reader's own items.
        var unread = items.Count(item => item.Id > member.LastRead && item.PlayerId != member.PlayerId);

        if (skipped == 0)
        {
            // Takes the clan's newest id, not that of the newest item shown, so items that the
            // filters hide count as read too.
            member.LastRead = timeline.NewestId(member.ClanId);
            roster.Save(member);
        }

        roster.NoteOnline(member.PlayerId);

        return new()
        {
            ["timeline"] = items.ToJson(ToJson),
            ["sticked"] = pinned == null ? null : ToJson(pinned),
            ["filtered_count"] = unread,
        };
    }

    // "sender_nick" and "mentioned_player" are for push messages, which this server does not send.
    public JsonObject SendMessage(Player player, Request request)
    {
        var member = RequireMember(player.Id);
        // A message of nothing but spaces is refused, since Words trims before it checks the
        // minimum. The maximum counts the spaces as well, and the text is stored untrimmed.
        timeline.Add(member, ItemType.Message, new() { ["message"] = request.Words("message", 1, rules.MessageLength) });
        return new() { ["sent_successful"] = true };
    }

    public void SendSticker(Player player, Request request) =>
        timeline.Add(RequireMember(player.Id), ItemType.Sticker, new() { ["sticker_id"] = request.Text("sticker_id") });

    public void Pin(Player player, Request request)
    {
        var moderator = roster.Require(player.Id, Role.Moderator, request.Integer("clan_id"));
        var item = database.First<Item>("SELECT * FROM items WHERE id = @id", new { id = request.Integer("timeline_id") });
        // The pattern also fails for null, so item can be used after it. A missing item, another
        // type and another clan's message all get the same answer.
        if (item is not { Type: ItemType.Message } || item.ClanId != moderator.ClanId)
            throw new RequestException(ClanErrors.NotFound, "No such message in this clan");

        SetPinned(moderator.ClanId, item.Id);
    }

    public void Unpin(Player player, Request request) =>
        SetPinned(roster.Require(player.Id, Role.Moderator, request.Integer("clan_id")).ClanId, 0);

    public void SetPinned(long clanId, long itemId) =>
        database.Execute("UPDATE clans SET pinned_item = @itemId WHERE id = @clanId", new { clanId, itemId });

    /// <summary>
    /// Applicants have a row in the roster too, hence the minimum role. Failures carry
    /// StaleMembership, which the client reacts to, whereas Pin and Unpin leave the error code to
    /// Require.
    /// </summary>
    private Member RequireMember(string playerId, long? clanId = null) =>
        roster.Require(playerId, Role.Member, clanId, ClanErrors.StaleMembership);

    private JsonObject ToJson(Item item)
    {
        var info = JsonNode.Parse(item.Info)!;
        // The collected amount changes after the entry was written, so it is looked up at each
        // read and not kept in the stored text.
        if (item.Type == ItemType.ResourceRequest)
            info["cur_value"] = sharing.Collected((string)info["request_id"]!);
        return new()
        {
            ["id"] = item.Id,
            ["player_id"] = item.PlayerId,
            ["date"] = item.Date,
            ["type"] = (int)item.Type,
            ["info"] = info,
        };
    }

    /// <summary>
    /// Filled from SELECT *, so the property names must keep matching the table's columns. Info
    /// must hold JSON text, which ToJson parses.
    /// </summary>
    private sealed class Item
    {
        public long Id { get; init; }
        public long ClanId { get; init; }
        public string PlayerId { get; init; } = "";
        public long Date { get; init; }
        public ItemType Type { get; init; }
        public string Info { get; init; } = "";
    }
}
