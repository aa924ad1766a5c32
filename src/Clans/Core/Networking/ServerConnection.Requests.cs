/*
 * Maps operations on clans, members, rankings, chats, perks, resources and battles to server
 * calls. Each one goes through Do, Post or Ask: the first two attach a command id that is kept
 * when no answer came, while Ask called directly sends none. Do commands share one slot for the
 * unanswered command, and Post keeps one for each path. An empty part given to SignedByPlayer, or
 * a true Unless condition, ends the call with a failure before anything is sent. A reader that
 * returns null also produces a failure. Several readers fill the object passed by the caller, so
 * its other holders see the new data too.
 */
using System.Globalization;
using Tarrowind.Clans.Events.ClanBattle;
using Answer = System.Threading.Tasks.Task<Tarrowind.Engine.Platform.Reply<Tarrowind.GameServer.NetworkSuccessAnswer>>;

namespace Tarrowind.Clans.Networking;

// Every command of the clans server, one row each: path, signature, fields, reader of the reply.
public sealed partial class ServerConnection
{
    /// <summary>
    /// Do leaves the field of this name out when it compares a command with the unanswered one.
    /// SendMessage must therefore name its field by this constant: under another name, a changed
    /// nickname would give the repeated message a new id.
    /// </summary>
    private const string SenderNickname = "sender_nick";

    // The clan itself.

    public Task<Reply<Clan>> CreateClan(ClanEdit clan, JSONNode gameData) => Do(
        "clan/create", SignedByPlayer(clan.adminId), [.. Fields(gameData), ("clan[player_id]", clan.adminId), .. Fields(clan)],
        static reply => Fill(new Clan(), reply), new Failure(-1, "Clan info is not valid"));

    /// <summary>
    /// The signature joins the clan id and then the admin id; this order enters the hash, so it
    /// can't be swapped freely. A reply that isn't successful becomes null and thus a failure. A
    /// successful one without clan data still succeeds, because Fill then returns null and the
    /// caller's own clan is returned.
    /// </summary>
    public Task<Reply<Clan>> UpdateClan(ClanEdit edit, Clan clan) => Do(
        "clan/update", SignedByPlayer(clan.Id, edit.adminId),
        [("admin_id", edit.adminId), ("clan[id]", clan.Id), .. Fields(edit)],
        reply => reply["successful"].AsBool() ? Fill(clan, reply["updated_clan"]) ?? clan : null, incorrectInput);

    public Answer DeleteClan(string clanId, string playerId) => Do(
        "clan/delete", SignedByPlayer(playerId, clanId), [("clan_id", clanId), ("admin_id", playerId)], Flag(), incorrectInput);

    public Answer SwitchPushes(string playerId, bool enabled) => Do(
        "clan-user/accept-pushes", SignedByPlayer(playerId), [("player_id", playerId), ("accept", Bit(enabled))],
        Flag("sent_successful"), incorrectInput);

    // Members.

    public Task<Reply<ClanUserAnswer>> GetClanUser(string playerId, string currentPlayerId) => Ask(
        "clan-user/view", playerId == currentPlayerId ? SignedByPlayer(playerId) : Plain(playerId),
        [("player_id", playerId), ("cur_player_id", currentPlayerId)], static reply => new ClanUserAnswer(reply));

    /// <summary>
    /// A Plain signature is never incomplete by itself, so an empty player id is sent rather than
    /// refused here.
    /// </summary>
    public Task<Reply<PlayerMainInfo>> GetUserMainInfo(string playerId, bool needTopReward) => Ask(
        "clan-user/main-info", Plain(playerId), [("player_id", playerId), ("with_top_reward", Bit(needTopReward))],
        static reply => new PlayerMainInfo(reply));

    /// <summary>
    /// Shares the slot for unanswered commands with LeaveClan. If joining gets no answer, the
    /// player then leaves and joins again, the second join has a new id and isn't taken for a
    /// repeat of the first.
    /// </summary>
    public Answer JoinToClan(string playerId, string clanId, double score, JSONNode gameData) => Do(
        "clan-user/join-clan", SignedByPlayer(playerId, clanId),
        [.. Fields(gameData), ("player_id", playerId), ("clan_id", clanId), ("score", Text(score))], Flag());

    public Answer LeaveClan(string playerId, string clanId) => Do(
        "clan-user/leave-clan", SignedByPlayer(playerId, clanId), [("player_id", playerId), ("clan_id", clanId)], Flag());

    /// <summary>
    /// Kicking, promotion and demotion differ only in their path. Moderate signs the clan id
    /// followed by the moderator id, and requires the player id through Unless because it isn't
    /// part of the signature. A null role becomes a JSON null, so Ask leaves old_role out.
    /// </summary>
    public Answer KickFromClan(string playerId, ClanRole? role, string moderatorId, string clanId) =>
        Moderate("clan-user/kick-user", playerId, role, moderatorId, clanId);

    public Answer PromoteUser(string playerId, ClanRole? role, string moderatorId, string clanId) =>
        Moderate("clan-user/promote-user", playerId, role, moderatorId, clanId);

    public Answer DemoteUser(string playerId, ClanRole? role, string moderatorId, string clanId) =>
        Moderate("clan-user/demote-user", playerId, role, moderatorId, clanId);

    /// <summary>
    /// An absent list is a failure, but an empty one is a valid answer without players. Each entry
    /// is paired by position with its name in the node; where there is no such name, RefreshUser
    /// gets null. The users come from the clan passed in, so the call works on that object.
    /// </summary>
    public Task<Reply<ClanUser[]>> GetIncomingPlayers(string moderatorId, Clan clan) => Ask(
        "clan/incoming-players", Plain(clan.Id + moderatorId), [("admin_id", moderatorId), ("clan_id", clan.Id)],
        reply => reply["incoming"] is var incoming && incoming.IsAbsent()
            ? null
            : incoming.Select((user, i) => clan.RefreshUser(incoming.Names.ElementAtOrDefault(i), user)).ToArray());

    /// <summary>
    /// The score must have the same text in the signature and in its field, hence Text in both
    /// places. For player "7", clan "42" and score 1500, the signed text starts with "7421500". A
    /// score that wasn't updated is reported in the answer's scoreUpdated, not as a failure.
    /// </summary>
    public Task<Reply<UpdateScoreAnswer>> UpdateScore(
        string playerId, string clanId, double score, long spheres, long weeklySpheres, JSONNode gameData) => Ask(
        "clan-user/update-score", SignedByPlayer(playerId, clanId, Text(score)),
        [
            .. Fields(gameData), ("player_id", playerId), ("clan_id", clanId), ("score", Text(score)),
            ("spheres_count", spheres), ("spheres_weekly_count", weeklySpheres),
        ],
        static reply => new UpdateScoreAnswer(reply["score_updated"].AsBool(), reply["clan_score"].AsDouble()));

    /// <summary>
    /// The badge id isn't signed, so SignedByPlayer can't notice that it is empty; Unless adds that
    /// check, and the call then fails with noData.
    /// </summary>
    public Answer SendBadge(string playerId, string badgeId, int badgeLevel) => Ask(
        "clan-user/send-badge", SignedByPlayer(playerId).Unless(badgeId == ""),
        [("player_id", playerId), ("badge_id", badgeId), ("level", badgeLevel)], Flag());

    // Other clans, rankings and search.

    public Task<Reply<Clan>> GetClan(Clan clan) => Ask(
        "clan/view", Plain(clan.Id).Unless(clan.Id == ""), [("id", clan.Id)],
        reply => Fill(clan, reply["clan"], reply["badges"]));

    /// <summary>
    /// Without ids there is nothing to ask, so an empty list is returned at once. The null
    /// signature makes Ask leave out both rand_key and key.
    /// </summary>
    public Task<Reply<List<Clan>>> GetClans(IReadOnlyCollection<string> clanIds) => clanIds.Count == 0
        ? Now<List<Clan>>(new List<Clan>())
        : Ask("clan/get-clans", null, [("ids", List(clanIds))], Clans);

    /// <summary>
    /// With no ids, the union still goes through ParseJson, with a JSON null in place of a reply,
    /// so ParseJson has to accept one. Either way the caller gets back the same union object.
    /// </summary>
    public Task<Reply<PlayersClanDataUnion>> GetClansByPlayersIds(
        IReadOnlyCollection<string> playerIds, PlayersClanDataUnion dataUnion) => playerIds.Count == 0
        ? Now<PlayersClanDataUnion>(Fill(dataUnion, JSONNode.Null()))
        : Ask("clan/get-players-clans", null, [("ids", List(playerIds))], reply => Fill(dataUnion, reply));

    /// <summary>
    /// A player without a clan can ask too: null becomes an empty text in both the signature and
    /// the field, which must agree, and Plain accepts it.
    /// </summary>
    public Task<Reply<TopResponse>> GetWorldTop(string? playerClanId, int page) => Ask(
        "clan/top", Plain(playerClanId ?? ""), [("user_clan_id", playerClanId ?? ""), ("page", page)], TopResponse.Build);

    public Task<Reply<TopResponse>> GetLocalTop(string? playerClanId, string country, int page) => Ask(
        "clan/local-top", Plain(playerClanId ?? ""),
        [("user_clan_id", playerClanId ?? ""), ("page", page), ("country", country)], TopResponse.Build);

    public Task<Reply<TopResponse>> GetNewbiesTop(string? playerClanId, int page) => Ask(
        "clan/newbies-top", Plain(playerClanId ?? ""), [("user_clan_id", playerClanId ?? ""), ("page", page)], TopResponse.Build);

    /// <summary>
    /// An empty type fails with noData without a request. An empty country is left out of the form,
    /// while a missing clan is sent as an empty text. The reader also needs the clan id, so it
    /// can't be static.
    /// </summary>
    public Task<Reply<TimeTopResponse>> GetTimeTop(string? playerClanId, string timeType, string? country, int page) =>
        timeType == "" ? Now<TimeTopResponse>(noData) : Ask(
            "top/get-top", null,
            [("type", timeType), ("page", page), ("clan_id", playerClanId ?? ""), ("country", IfAny(country))],
            reply => new TimeTopResponse(reply, playerClanId));

    public Task<Reply<TopResponse>> GetRecommendedClans(
        string playerId, string? playerClanId, string country, double score) => Ask(
        "clan/search-recommend", null,
        [("country", country), ("curuser_id", playerId), ("score", Text(score)), ("clan_id", IfAny(playerClanId))],
        TopResponse.Build);

    /// <summary>
    /// The score is sent only if canJoin is set; otherwise IfAny yields a JSON null and Ask drops
    /// the field. Missing search text and country are sent as empty texts instead.
    /// </summary>
    public Task<Reply<List<Clan>>> SearchClan(ClanSearch search, double score, int page) => Ask(
        "clan/search", null,
        [
            ("search", search.search ?? ""), ("country", search.country ?? ""), ("public", Bit(search.publicOnly)),
            ("score", IfAny(search.canJoin ? Text(score) : null)), ("page", page),
        ],
        Clans);

    // Chats.

    public Task<Reply<ClanChatFeed>> GetTimeline(string playerId, string clanId, FeedFilterSet filters, int page) => Ask(
        "clan/get-timeline", Plain(playerId + clanId).Unless(playerId == "" || clanId == ""),
        [("player_id", playerId), ("clan_id", clanId), ("page", page), .. filters.ToMap()],
        static reply => new ClanChatFeed(reply));

    public Answer SendMessage(ChatMessage message) => Post(
        "clan-user/send-message", SignedByPlayer(message.SenderId),
        [
            ("player_id", message.SenderId), (SenderNickname, message.SenderNickname), ("message", message.Message),
            ("mentioned_player", IfAny(message.MentionedPlayerId)),
        ],
        Flag("sent_successful"));

    /// <summary>
    /// Sending the same sticker twice works: once the first is answered, its entry is removed and
    /// the next gets a new id. Only a repeat after a lost answer keeps the old id.
    /// </summary>
    public Answer SendSticker(string playerId, string stickerId) => Post(
        "clan-user/send-sticker", SignedByPlayer(playerId), [("player_id", playerId), ("sticker_id", stickerId)], Flag());

    /// <summary>
    /// Pinning and unpinning share a slot. If pinning item 5 gets no answer and an unpin follows,
    /// pinning item 5 again counts as a new command.
    /// </summary>
    public Answer PinMessage(string playerId, string clanId, long timelineId) => Do(
        "clan/stick-timeline", SignedByPlayer(playerId),
        [("player_id", playerId), ("clan_id", clanId), ("timeline_id", timelineId)],
        Flag());

    public Answer UnpinMessage(string playerId, string clanId) => Do(
        "clan/unstick-timeline", SignedByPlayer(playerId), [("player_id", playerId), ("clan_id", clanId)], Flag());

    /// <summary>
    /// The country is signed and therefore required. The text isn't signed, so HasMessage is
    /// checked separately.
    /// </summary>
    public Answer SendGlobalMessage(ChatMessage message, string country) => Post(
        "chat/send", SignedByPlayer(message.SenderId, country).Unless(!message.HasMessage),
        [("player_id", message.SenderId), ("country", country), ("message", message.Message)], Flag());

    public Task<Reply<GlobalChatFeed>> GetGlobalTimeline(string playerId, int page) => Ask(
        "chat/read-all", SignedByPlayer(playerId),
        [("player_id", playerId), ("page", page)], static reply => new GlobalChatFeed(reply));

    public Task<Reply<GlobalChatFeed>> GetRegionTimeline(string playerId, string country, int page) => Ask(
        "chat/read-region", SignedByPlayer(playerId, country), [("player_id", playerId), ("country", country), ("page", page)],
        static reply => new GlobalChatFeed(reply));

    /// <summary>
    /// Unlike in SendGlobalMessage, the country isn't part of the signature, so an empty one
    /// doesn't stop the command.
    /// </summary>
    public Answer SendClan(string playerId, string country, string message) => Post(
        "chat/send-clan", SignedByPlayer(playerId),
        [("player_id", playerId), ("country", country), ("message", message)], Flag());

    // Perks.

    public Task<Reply<GetPerksAndSpheresAnswer>> GetPerksAndSpheres(string playerId) => Ask(
        "clan/get-perks", SignedByPlayer(playerId),
        [("player_id", playerId)], static reply => new GetPerksAndSpheresAnswer(reply));

    /// <summary>
    /// Perk id 0 is accepted; only negative ids are refused. After an answer, the same perk can be
    /// raised again, since the next command gets a new id.
    /// </summary>
    public Task<Reply<LevelUpPerkAnswer>> LevelUpPerk(string playerId, long perkId) => Do(
        "clan/spend-perk", SignedByPlayer(playerId, Text(perkId)).Unless(perkId < 0),
        [("player_id", playerId), ("perk_id", perkId)],
        static reply => new LevelUpPerkAnswer(reply));

    public Answer ResetPerks(string playerId) =>
        Do("clan/reset-perks", SignedByPlayer(playerId), [("player_id", playerId)], Flag());

    // Resources.

    public Answer RequestResource(string playerId, int resourceType, long resourceId, double value) => Post(
        "clan-user/request-resource", SignedByPlayer(playerId),
        [("player_id", playerId), ("resource_type", resourceType), ("resource_id", resourceId), ("value", Text(value))],
        Flag("requested"));

    /// <summary>
    /// The request id in the result is the caller's own, not one read from the reply. It is also
    /// signed, so an empty one stops the command.
    /// </summary>
    public Task<Reply<ResourceTransition>> SendResource(
        string playerId, string requestId, int resourceType, long resourceId, double value) => Post(
        "clan-user/give-resource", SignedByPlayer(playerId, requestId),
        [
            ("player_id", playerId), ("resource_type", resourceType), ("resource_id", resourceId), ("request_id", requestId),
            ("value", Text(value)),
        ],
        reply => new ResourceTransition(requestId, reply["resource_collected"].AsDouble(), reply["part"].AsInt()));

    /// <summary>
    /// The names inside "requests" are the request ids, so each record is built from a name and the
    /// node under it.
    /// </summary>
    public Task<Reply<List<ClanResourceRequest>>> CheckResources(string playerId) => Ask(
        "clan-user/check-resource", SignedByPlayer(playerId), [("player_id", playerId)],
        static reply => reply["requests"].Names.Select(id => new ClanResourceRequest(id, reply["requests"][id])).ToList());

    public Answer GrabIncomingDonations(string playerId, IEnumerable<string> donationIds) => Ask(
        "clan-user/grab-resources", SignedByPlayer(playerId),
        [("player_id", playerId), ("donations", List(donationIds))], Flag("grabbed"));

    // Battles.

    /// <summary>Updates the battle. Fails if the reply is about another one.</summary>
    public Task<Reply<Battle>> GetBattleInfo(Battle battle) => Ask(
        "clan-user/battle-info", Plain(Text(battle.id)), [("battle_id", battle.id)],
        reply => battle.FromJson(reply["battle"]) ? battle : null);

    public Task<Reply<List<ClanUser>>> GetBattleTopUsers(long battleId) => Ask(
        "clan-user/battle-top-users", Plain(Text(battleId)), [("battle_id", battleId)],
        static reply => reply["users"].Select(static user => new ClanUser(user)).ToList());

    /// <summary>
    /// This reply has its flag under "success", not Flag's default key. A false flag gives
    /// NotSuccess as a value, not a failure, so callers must check both.
    /// </summary>
    public Answer GrabBattleReward(string playerId, long battleId) => Ask(
        "clan-user/grab-battle-reward", SignedByPlayer(playerId, Text(battleId)),
        [("player_id", playerId), ("battle_id", battleId)],
        Flag("success"));

    /// <param name="role">The player's role, as far as the moderator knows.</param>
    private Answer Moderate(string path, string playerId, ClanRole? role, string moderatorId, string clanId) => Do(
        path, SignedByPlayer(clanId, moderatorId).Unless(playerId == ""),
        [
            ("player_id", playerId), ("admin_id", moderatorId), ("clan_id", clanId),
            ("old_role", role is { } known ? (int)known : JSONNode.Null()),
        ], Flag());

    /// <summary>
    /// Holds the fields common to creating and updating. The admin id isn't among them, because the
    /// two commands send it under different names.
    /// </summary>
    private static (string, JSONNode)[] Fields(ClanEdit clan) =>
    [
        ("clan[title]", clan.Title), ("clan[description]", clan.Description), ("clan[is_public]", Bit(clan.IsPublic)),
        ("clan[icon]", clan.Icon.ToJson()), ("clan[country]", ValidateHelper.ValidateCountry(clan.Country)),
        ("clan[join_requirement]", Text(clan.JoinRequirement)),
    ];

    /// <summary>Formats a number for its field and for the signature. The server rejects a command if the two differ.</summary>
    private static string Text(double number) => number.ToString("G15", CultureInfo.InvariantCulture);

    /// <summary>
    /// Keeps long ids exact. Through the double overload, 1234567890123456789 would become
    /// "1.23456789012346E+18".
    /// </summary>
    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Never returns null, so a search without matches succeeds with an empty list.
    /// </summary>
    private static List<Clan> Clans(JSONNode reply) => [.. reply["clans"].Select(static clan => new Clan(clan))];

    private static Clan? Fill(Clan clan, JSONNode data, JSONNode? badges = null)
    {
        // Checked before parsing, so that a reply without data leaves the caller's clan as it was.
        if (data.Names.Count == 0)
            return null;
        // The id is checked only after parsing. If it is empty, the result is null although the
        // clan has already been through FromJson.
        clan.FromJson(data, badges);
        return clan.Id != "" ? clan : null;
    }

    private static PlayersClanDataUnion Fill(PlayersClanDataUnion union, JSONNode reply)
    {
        union.ParseJson(reply);
        return union;
    }
}
