using System.Security.Cryptography;
using System.Text;
using Tarrowind.Clans.Events.ClanBattle;
using Tarrowind.Clans.Model.Tops;
using Tarrowind.Clans.Networking;
using NetworkSuccessAnswer = Tarrowind.GameServer.NetworkSuccessAnswer;

namespace Tarrowind.Clans.Tests.Core;

/// <summary>What goes over the wire, with the protocol written out once more by hand.</summary>
public sealed class WireTests
{
    private const string Owls = """{"id":"17","title":"Owls"}""", User = """{"player_id":"51","role":2}""";
    private const string Top = $$"""{"clans":{"x":{{Owls}}},"user_clan":{"id":"4"} }""";
    private const string Edited = """clan[title]=Owls clan[description]= clan[is_public]=1 clan[icon]={"t":0,"id":3} """
        + "clan[country]=unk clan[join_requirement]=2.5";

    private static readonly ClanEdit edit = new("77") { Title = "Owls", Icon = new PredefinedIcon(3), JoinRequirement = 2.5 };
    private static readonly ChatMessage hello = new("Hi") { SenderId = "77", SenderNickname = "Ann" };

    // In the signed text "#" stands for the random key and "@" for the player's key. The secret follows.
    private static readonly Dictionary<string, Command> commands = new[]
    {
        Row("clan/create", c => c.CreateClan(edit, GameData), $"level=9 clan[player_id]=77 {Edited}", "77#@",
            Owls, clan => clan.Id == "17"),
        Row("clan/update", c => c.UpdateClan(edit, new Clan("17")), $"admin_id=77 clan[id]=17 {Edited}", "1777#@",
            $$"""{"successful":true,"updated_clan":{{Owls}}}""", clan => clan.Title == "Owls"),
        Flag("clan/delete", c => c.DeleteClan("17", "77"), "clan_id=17 admin_id=77", "7717#@"),
        Flag("clan-user/accept-pushes", c => c.SwitchPushes("77", false), "player_id=77 accept=0", "77#@", "sent_successful"),
        Row("clan-user/view", c => c.GetClanUser("77", "77"), "player_id=77 cur_player_id=77", "77#@",
            """{"state":1,"clan_title":"Owls","kicked_by":"51","clan_icon":{"t":0,"id":2}}""",
            answer => answer is { status: UserStatus.Kicked, user: null, kickerId: "51", clanIcon: PredefinedIcon { Id: 2 } }),
        Row("clan-user/main-info", c => c.GetUserMainInfo("77", true), "player_id=77 with_top_reward=1", "77#",
            """{"last_entry":9007199254740993,"unread":2,"perks":[{"perk_id":1,"level":3}]}""",
            info => info is { lastEntry: 9007199254740993, unread: 2, nextBattleTime: -1, ActivePerks: [{ id: 1, level: 3 }] }),
        Flag("clan-user/join-clan", c => c.JoinToClan("77", "17", 12.5, GameData),
            "level=9 player_id=77 clan_id=17 score=12.5", "7717#@"),
        Flag("clan-user/leave-clan", c => c.LeaveClan("77", "17"), "player_id=77 clan_id=17", "7717#@"),
        Flag("clan-user/kick-user", c => c.KickFromClan("51", "77", "17"), "player_id=51 admin_id=77 clan_id=17", "1777#@"),
        Flag("clan-user/promote-user", c => c.PromoteUser("51", "77", "17"), "player_id=51 admin_id=77 clan_id=17", "1777#@"),
        Flag("clan-user/demote-user", c => c.DemoteUser("51", "77", "17"), "player_id=51 admin_id=77 clan_id=17", "1777#@"),
        Row("clan/incoming-players", c => c.GetIncomingPlayers("77", new Clan("17")), "admin_id=77 clan_id=17", "1777#",
            $$"""{"incoming":{"51":{{User}}} }""", users => users is [{ Id: "51" }]),
        Row("clan-user/update-score", c => c.UpdateScore("77", "17", 0.1 + 0.2, 30, 4, GameData),
            "level=9 player_id=77 clan_id=17 score=0.3 spheres_count=30 spheres_weekly_count=4", "77170.3#@",
            """{"score_updated":true,"clan_score":88}""", answer => answer is { scoreUpdated: true, clanScore: 88 }),
        Flag("clan-user/send-badge", c => c.SendBadge("77", "days", 2), "player_id=77 badge_id=days level=2", "77#@"),

        Row("clan/view", c => c.GetClan(new Clan("17")), "id=17", "17#",
            $$"""{"clan":{"clan_members":[{{User}}]},"badges":[{"badge_id":"a","level":0},{"badge_id":"b","level":2}]}""",
            clan => clan is { Users: [{ Role: ClanRole.Moderator }], Badges: [{ Id: "b", Level: 2 }] }),
        Row("clan/get-clans", c => c.GetClans(["17", "4"]), """ids=["17","4"]""", null,
            $$"""{"clans":[{{Owls}}]}""", clans => clans is [{ Title: "Owls" }]),
        Row("clan/get-players-clans", c => c.GetClansByPlayersIds(["51", "52"], new()), """ids=["51","52"]""", null,
            """{"clans":[{"clan_id":"17"}],"relations":{"51":0,"52":5}}""",
            union => union["51"]!.id == "17" && union["52"] == null),
        Row("clan/top", c => c.GetWorldTop("17", 2), "user_clan_id=17 page=2", "17#", Top, IsTop),
        Row("clan/local-top", c => c.GetLocalTop(null, "de", 1), "user_clan_id= page=1 country=de", "#", Top, IsTop),
        Row("clan/newbies-top", c => c.GetNewbiesTop("17", 1), "user_clan_id=17 page=1", "17#", Top, IsTop),
        Row("top/get-top", c => c.GetTimeTop("17", "weekly", "", 1), "type=weekly page=1 clan_id=17", null,
            """{"top":{"x":{"clan_id":"4","score":6,"place":1}},"place":30}""",
            top => top is { Clans: [{ Id: "4", TimeTopScore: 6 }], UserClan: { Id: "17", TimeTopPlace: 30 } }),
        Row("clan/search-recommend", c => c.GetRecommendedClans("77", null, "de", 5), "country=de curuser_id=77 score=5", null,
            $$"""{"clans":[{{Owls}}],"country_top":[{"country":"de","total":9}]}""",
            top => top is WorldTopResponse { Clans: [_], countries: [{ name: "de", total: 9 }] }),
        Row("clan/search", c => c.SearchClan(new ClanSearch("owl", null, true, false), 5, 1),
            "search=owl country= public=1 page=1", null, $$"""{"clans":[{{Owls}}]}""", clans => clans is [{ Id: "17" }]),

        Row("clan/get-timeline", c => c.GetTimeline("77", "17", new([new(ClanChatFeedItemType.ResourceRequest, 1)]), 3),
            "player_id=77 clan_id=17 page=3 filter[0][type]=305 filter[0][state]=1", "7717#",
            """{"timeline":[{"id":9,"type":311,"info":{"message":"Hi"}},{"type":999}],"sticked":null}""",
            feed => feed is { FeedItems: [ClanChatFeedItem { id: 9, info.message: "Hi" }, _], PinnedItem: null }),
        Flag("clan-user/send-message", c => c.SendMessage(hello with { MentionedPlayerId = "51" }),
            "player_id=77 sender_nick=Ann message=Hi mentioned_player=51", "77#@", "sent_successful"),
        Flag("clan-user/send-sticker", c => c.SendSticker("77", "hug"), "player_id=77 sticker_id=hug", "77#@"),
        Flag("clan/stick-timeline", c => c.PinMessage("77", "17", 905), "player_id=77 clan_id=17 timeline_id=905", "77#@"),
        Flag("clan/unstick-timeline", c => c.UnpinMessage("77", "17"), "player_id=77 clan_id=17", "77#@"),
        Flag("chat/send", c => c.SendGlobalMessage(hello, "de"), "player_id=77 country=de message=Hi", "77de#@"),
        Row("chat/read-all", c => c.GetGlobalTimeline("77", 1), "player_id=77 page=1", "77#@",
            """{"messages":[{"type":301,"message":{"message":"Hi"}}]}""",
            feed => feed.FeedItems is [GlobalChatFeedItem { UserInClan: false, feedInfo: { message: "Hi", clanId: -1 } }]),
        Row("chat/read-region", c => c.GetRegionTimeline("77", "de", 2), "player_id=77 country=de page=2", "77de#@",
            """{"messages":[{"type":302,"clan_id":17,"clan_deleted":1,"message":{"text":"Join","amount_users":4}}]}""",
            feed => feed.FeedItems
                is [GlobalChatFeedItem { ClanDeleted: true, feedInfo: { message: "Join", clanAmountUsers: 4 } }]),
        Flag("chat/send-clan", c => c.SendClan("77", "de", "Join"), "player_id=77 country=de message=Join", "77#@"),

        Row("clan/get-perks", c => c.GetPerksAndSpheres("77"), "player_id=77", "77#@",
            """{"available_perks":1,"max_level":2,"spheres_count":3,"spheres_for_perk":4}""",
            answer => answer is { availablePerksCount: 1, maxPerkLevel: 2, spheresCount: 3, maxSpheresCount: 4 }),
        Row("clan/spend-perk", c => c.LevelUpPerk("77", 0), "player_id=77 perk_id=0", "770#@",
            """{"perks":[{"perk_id":0,"level":1}]}""", answer => answer.ActivePerks is [{ level: 1 }]),
        Flag("clan/reset-perks", c => c.ResetPerks("77"), "player_id=77", "77#@"),

        Flag("clan-user/request-resource", c => c.RequestResource("77", 1, 2, 10),
            "player_id=77 resource_type=1 resource_id=2 value=10", "77#@", "requested"),
        Row("clan-user/give-resource", c => c.SendResource("77", "8", 1, 2, 3),
            "player_id=77 resource_type=1 resource_id=2 request_id=8 value=3", "778#@",
            """{"resource_collected":6}""", gift => gift is { requestId: "8", resourceCollected: 6 }),
        Row("clan-user/check-resource", c => c.CheckResources("77"), "player_id=77", "77#@",
            """{"requests":{"8":{"cur_value":3,"donations":[{"donation_id":"5","value":3}]}}}""",
            requests => requests is [{ id: "8", currentValue: 3, donations: [{ id: "5", value: 3 }] }]),
        Flag("clan-user/grab-resources", c => c.GrabIncomingDonations("77", ["5", "6"]),
            """player_id=77 donations=["5","6"]""", "77#@", "grabbed"),

        Row("clan-user/battle-info", c => c.GetBattleInfo(new Battle(3)), "battle_id=3", "3#",
            """{"battle":{"id":3,"end_date":9,"clans":[{"id":"17","score":2}]}}""",
            battle => battle is { EndDate: 9, ClansData: [{ id: "17", Score: 2 }] }),
        Row("clan-user/battle-top-users", c => c.GetBattleTopUsers(3), "battle_id=3", "3#",
            $$"""{"users":[{{User}}]}""", users => users is [{ Id: "51", BattleId: -1 }]),
        Flag("clan-user/grab-battle-reward", c => c.GrabBattleReward("77", 3), "player_id=77 battle_id=3", "773#@", "success"),
    }.ToDictionary(static command => command.Path);

    private readonly List<(string Path, JSONNode Form)> sent = [];

    public static TheoryData<string> Paths => [.. commands.Keys];

    private static JSONNode GameData => JSONNode.Of(("level", 9));

    [Theory]
    [MemberData(nameof(Paths))]
    public async Task A_command_sends_its_fields_in_order_signs_them_and_reads_the_reply(string path)
    {
        var command = commands[path];

        var reply = await command.Run(Answering(command.Reply));

        var (sentPath, form) = Assert.Single(sent);
        var randKey = form["rand_key"].Text;
        var signed = command.Signed?.Replace("#", randKey).Replace("@", "private") + "secret";
        var signature = command.Signed == null ? "" : $" rand_key={randKey} key={Md5(signed)}";
        Assert.Equal(path, sentPath);
        Assert.Equal(
            $"{command.Fields}{signature} os=and app_version=1.0.0 rev={form["rev"].Text}",
            string.Join(
                ' ', form.Names.Select(name => $"{name}={(form[name].Count > 0 ? form[name].ToString() : form[name].Text)}")));
        Assert.True(reply.Value, "The reply was misread.");
    }

    [Fact]
    public async Task No_reply_of_a_wrong_shape_makes_a_command_throw_and_one_that_is_no_object_fails()
    {
        foreach (var command in commands.Values)
        {
            Assert.Equal(new Failure(-1, "Parse server answer error"), (await command.Run(Answering("7"))).Failure);
            foreach (var junk in new[] { "null", "-3.5e300", "\"text\"", "[null,[],7]", """{"":{"":null}}""" })
            {
                var members = JSONNode.Parse(command.Reply).Names.Select(name => $"\"{name}\":{junk}");
                await command.Ask(Answering($"{{{string.Join(',', members)}}}"));
            }
        }
    }

    [Theory]
    [InlineData("clan/create", "{}")]
    [InlineData("clan/update", """{"successful":false,"updated_clan":{"title":"Owls"}}""")]
    [InlineData("clan/incoming-players", "{}")]
    [InlineData("clan-user/battle-info", """{"battle":{"id":4}}""")]
    public async Task A_reply_without_what_was_asked_for_is_refused(string path, string reply) =>
        Assert.Equal(-1, (await commands[path].Run(Answering(reply))).Code);

    [Fact]
    public async Task Incomplete_commands_are_not_sent_and_other_players_are_viewed_without_the_own_key()
    {
        var connection = Answering("{}");
        Assert.Equal("No required data", (await connection.LevelUpPerk("77", -1)).Message);
        Assert.Equal("No required data", (await connection.SendSticker("", "hug")).Message);
        Assert.Equal("No required data", (await connection.SendGlobalMessage(hello with { Message = "" }, "de")).Message);
        Assert.Equal("Incorrect input data", (await connection.DeleteClan("", "77")).Message);
        Assert.Empty((await connection.GetClans([])).Value!);
        Assert.Empty(sent);

        await connection.GetClanUser("51", "77");
        Assert.Equal(Md5($"51{sent[0].Form["rand_key"].Text}secret"), sent[0].Form["key"].Text);
    }

    private static string Md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    private static bool IsTop(TopResponse top) =>
        top is { Clans: [{ Title: "Owls" }], UserClan.Id: "4" } and not WorldTopResponse;

    private static Command Row<T>(string path, Func<ServerConnection, Task<Reply<T>>> ask, string fields, string? signed,
        string reply, Func<T, bool> isRead) =>
        new(path, ask, fields, signed, reply, async connection => (await ask(connection)).Select(isRead));

    private static Command Flag(string path, Func<ServerConnection, Task<Reply<NetworkSuccessAnswer>>> ask,
        string fields, string signed, string key = "successful") =>
        Row(path, ask, fields, signed, $$"""{"{{key}}":true}""", static answer => answer.success);

    private ServerConnection Answering(string reply)
    {
        var connection = new ServerConnection(new ClansConfiguration(JSONNode.Object(), "secret"), (path, form) =>
        {
            sent.Add((path, form));
            return Task.FromResult<Reply<JSONNode>>(JSONNode.Parse(reply));
        });
        connection.PlayerKeyAcquired("private");
        return connection;
    }

    private sealed record Command(string Path, Func<ServerConnection, Task> Ask, string Fields, string? Signed,
        string Reply, Func<ServerConnection, Task<Reply<bool>>> Run);
}
