/*
 * Stores and reads the chat that all players share, as rows of the items table whose clan_id is 0.
 * SendMessage and SendAdvert first take the player's turn, which limits how often they can post,
 * and then pass the text on to AddMessage or AddAdvert. Those two can also be called directly,
 * with a date of the caller's choice and without using a turn. Both reading commands go through
 * Read, which returns one page, newest first.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>The chat of all players. A country's chat only shows what was sent from that country.</summary>
internal sealed class GlobalChat(ClanRules rules, Roster roster, Database database, TimeProvider time)
{
    /// <summary>
    /// These type numbers are stored with each row and sent to clients, so changing one would leave
    /// the existing rows with the old number.
    /// </summary>
    private const int Message = 301;
    private const int Advert = 302;

    public void SendMessage(Player player, Request request)
    {
        TakeTurn(player);
        AddMessage(player.Id, request.Country("country"), request.Words("message", 1, rules.MessageLength), time.Now);
    }

    public void SendAdvert(Player player, Request request)
    {
        // Membership is checked before the turn is taken, so a player who is refused here can
        // still send an ordinary message at once. Unlike a message, an advert may have an empty
        // text.
        var member = roster.Require(player.Id, Role.Member, code: ClanErrors.StaleMembership);
        TakeTurn(player);
        AddAdvert(member, request.Country("country"), request.Words("message", 0, rules.MessageLength), time.Now);
    }

    public JsonObject ReadWorld(Player player, Request request) => Read(request, country: null);

    public JsonObject ReadCountry(Player player, Request request) => Read(request, request.Country("country"));

    public void AddMessage(string playerId, string country, string text, long date) =>
        Add(playerId, country, Message, new() { ["message"] = text }, date);

    public void AddAdvert(Member member, string country, string text, long date)
    {
        // The clan's details are copied into the item as they are now, so an old advert keeps
        // showing the member count and place of the day it was sent.
        var clan = roster.GetClan(member.ClanId);
        var info = new JsonObject
        {
            ["text"] = text,
            ["clan_id"] = clan.Id,
            ["title"] = clan.Title,
            ["icon"] = clan.Icon,
            ["country"] = clan.Country,
            ["amount_users"] = clan.MemberCount,
            ["local_place"] = clan.LocalPlace,
            ["join_requirement"] = (long)clan.JoinRequirement,
        };
        Add(member.PlayerId, country, Advert, info, date);
    }

    private void TakeTurn(Player player)
    {
        var account = roster.AccountOf(player.Id);
        // Messages and adverts share this one interval. With an interval of 30, a message at time
        // 1000 sets the end to 1025: another is refused at 1024 and accepted at 1025.
        if (ClanRules.IsRunning(rules.GlobalMessageInterval, account.NextGlobalMessage, time.Now))
            throw new RequestException(ClanErrors.TooSoon, "Too soon after the last message");

        account.NextGlobalMessage = ClanRules.EndOf(rules.GlobalMessageInterval, time.Now);
        roster.Save(account);
    }

    /// <summary>
    /// The sender's clan is looked up at the time of sending and stored, so a later change of clan
    /// doesn't alter old messages. Applicants and players without a clan get 0.
    /// </summary>
    private void Add(string playerId, string country, int type, JsonObject info, long date) => database.Execute(
        $"""
        INSERT INTO items (clan_id, player_id, date, type, info, country, sender_clan_id)
        VALUES (0, @playerId, @date, @type, @info, @country,
            coalesce((SELECT clan_id FROM members WHERE player_id = @playerId AND role > {Role.Applicant:D}), 0))
        """,
        new { playerId, date, type, info = info.ToJsonString(), country });

    private JsonObject Read(Request request, string? country)
    {
        var skipped = request.Skipped(Timeline.PageSize);
        // Pages beyond the limit come back empty without a query. The inner SELECT picks the
        // page's ids, and the outer one has to sort again because IN keeps no order. The LEFT JOIN
        // keeps messages whose sender had no clan. For the world chat the country condition is
        // left out altogether, since comparing with a null would match no rows.
        var items = skipped >= Timeline.MaxPages * Timeline.PageSize ? [] : database.All<Item>(
            $"""
            SELECT items.*, title AS clan_title, icon AS clan_icon, coalesce(is_deleted, 0) AS is_clan_deleted
            FROM items LEFT JOIN clans ON clans.id = sender_clan_id
            WHERE items.id IN (
                SELECT id FROM items WHERE clan_id = 0 {(country == null ? "" : "AND country = @country")}
                ORDER BY id DESC LIMIT {Timeline.PageSize} OFFSET @skipped)
            ORDER BY items.id DESC
            """,
            new { country, skipped });
        return new() { ["messages"] = items.ToJson(item => item.ToJson()) };
    }

    /// <summary>
    /// Holds a row of the query in Read. The clan's title and icon are null if no clan matches the
    /// sender's clan id.
    /// </summary>
    private sealed class Item
    {
        public long Id { get; init; }
        public string PlayerId { get; init; } = "";
        public long Date { get; init; }
        public int Type { get; init; }
        public string Info { get; init; } = "";
        public long SenderClanId { get; init; }
        public string? ClanTitle { get; init; }
        public string? ClanIcon { get; init; }
        public int IsClanDeleted { get; init; }

        // Unlike everywhere else, the clan's id is a number here, and its icon is JSON in a string.
        public JsonObject ToJson() => new()
        {
            ["id"] = Id,
            ["player_id"] = PlayerId,
            ["date"] = Date,
            ["clan_id"] = SenderClanId > 0 ? SenderClanId : null,
            ["clan_title"] = ClanTitle,
            ["clan_icon"] = ClanIcon,
            ["clan_deleted"] = IsClanDeleted,
            ["type"] = Type,
            ["message"] = JsonNode.Parse(Info),
        };
    }
}
