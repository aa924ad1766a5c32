/*
 * Tests who may use each command, driven by the table commands, which holds the allowed roles and
 * the form to send for each case. Names turns the table's keys into the cases of both theories.
 * The first sends the command as each of six roles and compares those who succeeded with the
 * table. The second sends it with a wrong key and then with nonsense in one field at a time. Both
 * take their players and ids from Scene.Build, which leads a private clan through a short history.
 * A new command needs an entry in commands, and one in unsigned or keyless if it is signed that
 * way.
 */
namespace Tarrowind.LocalServer.Tests.Clans;

/// <summary>Sends each command as every kind of player, with another's key, and with nonsense in each field.</summary>
public sealed class RightsTests
{
    /// <summary>
    /// The order counts: roles are tried in this order, and those that succeeded are joined with
    /// spaces and compared as text with Allowed. The names are also the keys of Scene.Players.
    /// </summary>
    private const string Anybody = "Stranger Rival Applicant Member Moderator Administrator";
    /// <summary>
    /// This list and the next keep the order of Anybody, so they can be compared with the joined
    /// result. Rival ends in a space so that it can be put in front of them.
    /// </summary>
    private const string Members = "Member Moderator Administrator";
    private const string Moderators = "Moderator Administrator";

    /// <summary>A rival leads another clan. Commands that name no clan succeed there.</summary>
    private const string Rival = "Rival ";

    /// <summary>
    /// Values for a single field: missing, blank, negative, fractional, not a number, too large for
    /// a double, the upper ends of int and long, SQL, a NUL character, JSON, and 5,000 digits.
    /// </summary>
    private static readonly string?[] nonsense =
    [
        null, "", " ", "-1", "0", "1.5", "NaN", "1e999", "2147483647", "9223372036854775807",
        "' OR 1=1 --", "\0", "{}", new('9', 5000),
    ];

    /// <summary>
    /// A key is a path, followed where needed by a space and words that tell several cases of one
    /// path apart. Allowed lists roles in the order of Anybody, and an empty text means that nobody
    /// succeeds. The form comes from a function, because the ids in it exist only once a scene has
    /// been built.
    /// </summary>
    private static readonly Dictionary<string, (string Allowed, Func<Scene, Form> Members)> commands = new()
    {
        ["clan/create"] = ("Stranger", _ => PlainClient.ClanForm()),
        ["clan/update"] = (Moderators, scene => new(PlainClient.ClanForm()) { ["clan[id]"] = scene.Clan.Id }),
        ["clan/delete"] = ("Administrator", _ => []),
        ["clan-user/accept-pushes"] = (Anybody, _ => new() { ["accept"] = 1 }),
        ["clan-user/view"] = (Anybody, _ => []),
        ["clan-user/main-info"] = (Anybody, _ => new() { ["with_top_reward"] = 1 }),
        ["clan-user/join-clan"] = ("Stranger", _ => new() { ["score"] = 1 }),
        ["clan-user/leave-clan"] = ($"Applicant {Members}", _ => []),
        ["clan-user/kick-user an applicant"] = (Moderators, scene => scene.Target(scene.OtherApplicant)),
        ["clan-user/kick-user a member"] = (Moderators, scene => scene.Target(scene.OtherMember)),
        ["clan-user/kick-user a moderator"] = ("Administrator", scene => scene.Target(scene.OtherModerator)),
        ["clan-user/kick-user the administrator"] = ("", scene => scene.Target(scene.Clan.Admin)),
        ["clan-user/kick-user of another clan"] = ("", scene => scene.Target(scene.RivalsMember)),
        ["clan-user/promote-user an applicant"] = (Moderators, scene => scene.Target(scene.OtherApplicant)),
        ["clan-user/promote-user a member"] = ("Administrator", scene => scene.Target(scene.OtherMember)),
        ["clan-user/promote-user a moderator"] = ("", scene => scene.Target(scene.OtherModerator)),
        ["clan-user/demote-user an applicant"] = ("", scene => scene.Target(scene.OtherApplicant)),
        ["clan-user/demote-user a moderator"] = ("Administrator", scene => scene.Target(scene.OtherModerator)),
        ["clan-user/demote-user the administrator"] = ("", scene => scene.Target(scene.Clan.Admin)),
        ["clan/incoming-players"] = (Moderators, _ => []),
        ["clan-user/update-score"] = (Members, _ => new() { ["score"] = 12.5, ["spheres_count"] = 3 }),
        ["clan-user/send-badge"] = (Anybody, _ => new() { ["badge_id"] = "player_life_time", ["level"] = 1 }),
        ["clan/view"] = (Anybody, scene => new() { ["id"] = scene.Clan.Id }),
        ["clan/get-clans"] = (Anybody, scene => new() { ["ids[0]"] = scene.Clan.Id }),
        ["clan/get-players-clans"] = (Anybody, scene => new() { ["ids[0]"] = scene.OtherMember.Id }),
        ["clan/top"] = (Anybody, _ => new() { ["user_clan_id"] = "", ["page"] = 1 }),
        ["clan/local-top"] = (Anybody, _ => new() { ["user_clan_id"] = 1, ["page"] = 1, ["country"] = "de" }),
        ["clan/newbies-top"] = (Anybody, _ => new() { ["user_clan_id"] = 1, ["page"] = 1 }),
        ["top/get-top"] = (Anybody, _ => new() { ["type"] = "weekly", ["page"] = 1, ["country"] = "de" }),
        ["clan/search-recommend"] = (Anybody, _ => new() { ["country"] = "unk", ["score"] = 3 }),
        ["clan/search"] = (Anybody, _ => new() { ["search"] = "owl", ["public"] = 0, ["score"] = 3, ["page"] = 1 }),
        ["clan/get-timeline"] = (Members, _ => new() { ["page"] = 1, ["filter[0][type]"] = 305, ["filter[0][state]"] = 1 }),
        ["clan-user/send-message"] = (Rival + Members, _ => new() { ["message"] = "Hello" }),
        ["clan-user/send-sticker"] = (Rival + Members, _ => new() { ["sticker_id"] = "winner" }),
        ["clan/stick-timeline"] = (Moderators, scene => new() { ["timeline_id"] = scene.Message }),
        ["clan/stick-timeline of another clan"] = ("", scene => new() { ["timeline_id"] = scene.RivalsMessage }),
        ["clan/unstick-timeline"] = (Moderators, _ => []),
        ["chat/send"] = (Anybody, _ => new() { ["country"] = "de", ["message"] = "Hello" }),
        ["chat/read-all"] = (Anybody, _ => new() { ["page"] = 1 }),
        ["chat/read-region"] = (Anybody, _ => new() { ["country"] = "de", ["page"] = 1 }),
        ["chat/send-clan"] = (Rival + Members, _ => new() { ["country"] = "de", ["message"] = "Join us" }),
        ["clan/get-perks"] = (Rival + Members, _ => []),
        ["clan/spend-perk"] = (Moderators, _ => new() { ["perk_id"] = 0 }),
        ["clan/reset-perks"] = (Rival + "Administrator", _ => []),
        ["clan-user/request-resource"] = (Rival + Members, _ => TestClan.Resource(100)),
        ["clan-user/give-resource"] = (Members, scene => new(TestClan.Resource(20)) { ["request_id"] = scene.Request }),
        ["clan-user/check-resource"] = (Anybody, _ => []),
        ["clan-user/grab-resources of another player"] = ("", scene => new() { ["donations[0]"] = scene.Gift }),
        ["clan-user/battle-info"] = (Anybody, _ => new() { ["battle_id"] = 1 }),
        ["clan-user/battle-top-users"] = (Anybody, _ => new() { ["battle_id"] = 1 }),
        ["clan-user/grab-battle-reward"] = ("Member", _ => new() { ["battle_id"] = 1 }),
    };

    /// <summary>Commands that are sent without a signature.</summary>
    private static readonly string[] unsigned =
        ["clan/get-clans", "clan/get-players-clans", "top/get-top", "clan/search-recommend", "clan/search"];

    /// <summary>Commands that are signed without the player's key.</summary>
    private static readonly string[] keyless =
    [
        "clan-user/main-info", "clan/incoming-players", "clan/view", "clan/top", "clan/local-top", "clan/newbies-top",
        "clan/get-timeline", "clan-user/battle-info", "clan-user/battle-top-users",
    ];

    /// <summary>
    /// Gives one case per key, so a new entry in commands is picked up by both theories.
    /// </summary>
    public static TheoryData<string> Names => [.. commands.Keys];

    /// <summary>
    /// Roles share a scene as long as their commands leave the database alone. For clan/delete the
    /// first five are refused and use the same scene as the administrator, who comes last. For
    /// chat/send each of the six adds a message, so six scenes are built.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public async Task Only_those_with_the_right_succeed_and_a_refusal_changes_nothing(string name)
    {
        List<string> succeeded = [];
        var roles = new Queue<string>(Anybody.Split(' '));
        while (roles.Count > 0)
        {
            // A scene can be used until a command has changed it.
            await using var server = await ServerUnderTest.Start(new ClanRules { PersonalPrizes = 1 });
            var scene = await Scene.Build(server);
            // Taken once the scene is complete, so a later difference can only stem from the
            // commands sent below.
            var before = server.Dump();
            var isUnchanged = true;
            // isUnchanged is checked first, so after a change no further role leaves the queue.
            // The next role then gets a new scene from the outer loop.
            while (isUnchanged && roles.TryDequeue(out var role))
            {
                var reply = await scene.Clan.Send(scene.Players[role], PathOf(name), commands[name].Members(scene));

                isUnchanged = server.Dump() == before;
                // A refusal is an error code or, when grabbing resources, a reply with grabbed set
                // to false, and neither may leave a trace. A reply in which successful, success or
                // score_updated is false isn't counted as a success, but it isn't checked for
                // traces. A flag that is missing reads as null and doesn't stand in the way.
                if (reply.Code != 0 || (bool?)reply.Value["grabbed"] == false)
                    Assert.True(isUnchanged, $"The refused command of the {role} left traces");
                else if (!new[] { "successful", "success", "score_updated" }.Any(flag => (bool?)reply.Value[flag] == false))
                    succeeded.Add(role);
            }
        }

        Assert.Equal(commands[name].Allowed, string.Join(' ', succeeded));
    }

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Forgeries_are_refused_and_nonsense_never_fails_the_server(string name)
    {
        await using var server = await ServerUnderTest.Start();
        var scene = await Scene.Build(server);
        var path = PathOf(name);
        // Takes the last allowed role, so that nonsense gets past the check of rights where
        // anybody has the right. Splitting an empty text yields one empty string, and then the
        // administrator is the sender.
        var sender = scene.Players[commands[name].Allowed.Split(' ')[^1] is { Length: > 0 } role ? role : "Administrator"];
        var members = commands[name].Members(scene);

        // Both forgeries come before the nonsense, which may change the scene. This one is signed
        // with another player's key, while the next carries a made-up key field.
        var withOthersKey = await scene.Clan.Send(sender with { Key = scene.OtherMember.Key }, path, members);
        var withoutSecret = await scene.Clan.Send(sender, path, new(members) { ["key"] = PlainClient.Md5("guess") });
        // Another player's key makes no difference where the signature leaves the key out or where
        // there is no signature. A made-up one passes only where none is asked for.
        Assert.Equal(unsigned.Contains(path) || keyless.Contains(path) ? 0 : ErrorCodes.BadSignature, withOthersKey.Code);
        Assert.Equal(unsigned.Contains(path) ? 0 : ErrorCodes.BadSignature, withoutSecret.Code);

        // Adds the four common fields to the command's own. Each request starts from a copy of the
        // valid form and spoils one field, so a bad value can't hide behind the refusal of
        // another.
        foreach (var member in members.Keys.Union(["player_id", "admin_id", "clan_id", "rand_key"]))
        {
            // The replies aren't checked, since some values suit some fields, such as "0" for
            // perk_id.
            foreach (var value in nonsense)
                await scene.Clan.Send(sender, path, new(members) { [member] = value });
        }

        // The clan and its chat must stay readable, whatever nonsense was accepted.
        await scene.Clan.View();
        await scene.Clan.Send(sender, "clan/get-timeline", new() { ["page"] = 1 });
        // Covers the forged requests too, so an ordinary refusal must not write to the log.
        Assert.Empty(server.Log);
    }

    /// <summary>
    /// Turns "clan-user/kick-user a member" into "clan-user/kick-user". A key without a space is
    /// returned whole.
    /// </summary>
    private static string PathOf(string name) => name.Split(' ')[0];

    /// <summary>A private clan with players in every role, a message, a request, a gift, and a finished battle.</summary>
    private sealed record Scene(
        TestClan Clan, Dictionary<string, TestPlayer> Players, TestPlayer OtherApplicant, TestPlayer OtherMember,
        TestPlayer OtherModerator, TestPlayer RivalsMember, string Message, string RivalsMessage, string Request, string Gift)
    {
        /// <summary>
        /// The order of steps counts. Members have to be in the clan before the battle begins, or
        /// their points don't count. The request has to follow the last move of the clock, because
        /// it expires within a day. last_online is evened out after the history, so that a command
        /// which writes the same moment again leaves the dump unchanged.
        /// </summary>
        public static async Task<Scene> Build(ServerUnderTest server)
        {
            var clan = await TestClan.Found(server, PlainClient.ClanForm(isPublic: false));
            var rivals = await TestClan.Found(server);
            var players = new Dictionary<string, TestPlayer>
            {
                ["Stranger"] = await server.NewPlayer(),
                ["Rival"] = rivals.Admin,
                ["Applicant"] = await Add(promotions: 0),
                ["Member"] = await Add(promotions: 1),
                ["Moderator"] = await Add(promotions: 2),
                ["Administrator"] = clan.Admin,
            };
            // Three more players serve as targets, so that a moderator, for instance, is tried on
            // another moderator and not on himself.
            var applicant = await Add(promotions: 0);
            var member = await Add(promotions: 1);
            var moderator = await Add(promotions: 2);

            // Goes an hour past the start of the first battle, so that the 5 points count in it.
            // They make this member the only scorer, who gets the single prize set in the first
            // theory. The 100 spheres give the clan one point, enough for clan/spend-perk.
            server.Advance(days: 3, hours: 3);
            await clan.Report(players["Member"], 5, spheres: 100);
            // Ends the battle, because a prize is refused while it still runs.
            server.Advance(days: 1);

            // Only 20 of the 100 are given, so the request stays open for clan-user/give-resource.
            // The gift belongs to a player who sends no commands, so none of the six roles may
            // grab it.
            var request = await clan.Ask(member, 100);
            await clan.Give(moderator, request, 20);
            var gift = (await clan.Gifts(member))[0].Row("donation_id");

            // Every command updates when its player was last online, which doesn't count as a trace.
            server.Host.Execute("UPDATE members SET last_online = @Now", new { server.Now });
            // The clock no longer moves, so the rivals' new member and the two messages date from
            // the same moment that was just written to last_online.
            return new Scene(
                clan, players, applicant, member, moderator, await rivals.Add(),
                await Write(clan), await Write(rivals), request, gift);

            // The clan is private, so without a promotion the player stays an applicant. One makes
            // him a member, two a moderator.
            async Task<TestPlayer> Add(int promotions)
            {
                var player = await clan.Add();
                for (var i = 0; i < promotions; i++)
                    await clan.AdminDoes("promote", player);
                return player;
            }
        }

        /// <summary>
        /// Leaves out old_role, so the result depends on the rights and on the player's real role,
        /// not on the one a leader believes he has.
        /// </summary>
        public Form Target(TestPlayer player) => new() { ["player_id"] = player.Id };

        /// <summary>
        /// Reads the id from the newest entry, which is the message just said as long as nothing
        /// else is sent in between.
        /// </summary>
        private static async Task<string> Write(TestClan clan)
        {
            await clan.Say(clan.Admin, "Read this");
            return (await clan.NewestItem(clan.Admin)).Row("id");
        }
    }
}
