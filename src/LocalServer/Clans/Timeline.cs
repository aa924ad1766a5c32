namespace Tarrowind.LocalServer.Clans;

/// <summary>The types of items in clan chats. The global chat has its own numbers.</summary>
internal enum ItemType
{
    Kicked = 302,
    Joined = 304,
    ResourceRequest = 305,
    Promoted = 309,
    Demoted = 310,
    Message = 311,
    Left = 312,
    Accepted = 313,
    Announcement = 314,
    NewLeader = 315,
    Sticker = 319,
    PerkPoints = 320,
    PerkRaised = 321,
    PlayerBadge = 322,
    ClanBadge = 323,
}

/// <summary>Writes into the clans' chats: what members say, and what happens in the clan.</summary>
internal sealed class Timeline(Database database, TimeProvider time)
{
    public const int PageSize = 20;

    /// <summary>Pages of a chat after this one are returned empty: skipping so many rows would hold up everybody else.</summary>
    public const int MaxPages = 500;

    private long newestTold;

    /// <param name="member">The member whom the item is from or about.</param>
    /// <returns>The item's id.</returns>
    public long Add(Member member, ItemType type, JsonObject? info = null, long? date = null) => database.Number(
        "INSERT INTO items (clan_id, player_id, date, type, info) VALUES (@ClanId, @PlayerId, @date, @type, @info) RETURNING id",
        new { member.ClanId, member.PlayerId, date = date ?? time.Now, type, info = info?.ToJsonString() ?? "{}" });

    /// <summary>
    /// Posts the operators' message to all clans founded since the last call. The first call reaches all clans.
    /// </summary>
    public void Announce(string message)
    {
        database.Execute(
            """
            INSERT INTO items (clan_id, player_id, date, type, info)
                SELECT id, '', @Now, @type, @info FROM clans WHERE is_deleted = 0 AND id > @newestTold
            """,
            new
            {
                time.Now, newestTold, type = ItemType.Announcement,
                info = new JsonObject { ["message"] = message }.ToJsonString(),
            });
        newestTold = database.Number("SELECT coalesce(max(id), 0) FROM clans");
    }

    public long NewestId(long clanId) =>
        database.Number("SELECT coalesce(max(id), 0) FROM items WHERE clan_id = @clanId", new { clanId });

    public long CountUnread(Member member) => database.Number(
        "SELECT count(*) FROM items WHERE clan_id = @ClanId AND id > @LastRead AND player_id != @PlayerId", member);
}
