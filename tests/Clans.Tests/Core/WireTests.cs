/*
 * Tests ServerConnection by the forms it sends and the replies it reads. Answering builds a
 * connection around a canned reply, and its sender notes each form in sent and last, so those
 * tests look at the wire without a sample world. The test of broken replies works in such a world
 * instead: Commands fills it with data and returns the calls, each call runs once to obtain a
 * genuine reply, and BreakEachPart replays that reply with one part after another spoilt. Commands
 * has to run first, since its calls use ids and requests created there.
 */
using Tarrowind.Clans.Events.ClanBattle;
using Tarrowind.Clans.Model.Tops;
using Tarrowind.Clans.Networking;
using Tarrowind.Utils;

namespace Tarrowind.Clans.Tests.Core;

/// <summary>Checks fields that our server ignores, and replies that it never sends.</summary>
public sealed class WireTests : ClansTest
{
    /// <summary>
    /// One line for each form passed to the sender of Answering: the path, then the fields in the
    /// order of the form. An empty list therefore proves that a command was stopped before sending.
    /// </summary>
    private readonly List<string> sent = [];
    /// <summary>
    /// The latest form itself, kept because rand_key differs from call to call and a test needs its
    /// real value to work out the signature again.
    /// </summary>
    private JSONNode last = JSONNode.Null();

    [Fact]
    public async Task A_form_keeps_its_order_and_tells_what_this_server_ignores()
    {
        var connection = Answering("{}");
        // As a double this sum is 0.30000000000000004, but the form has to say 0.3. The extra
        // "level" is expected ahead of the command's own fields.
        await connection.UpdateScore("77", "17", 0.1 + 0.2, 30, 4, JSONNode.Of(("level", 9)));
        await connection.SendMessage(new ChatMessage("Hi") { SenderId = "77", SenderNickname = "Ann" });
        // The null clan must leave no field behind, not even an empty one, and the 5 goes out as
        // "score". The expected line also lacks the two signature fields that the other commands
        // carry.
        await connection.GetRecommendedClans("77", null, "de", 5);

        const string Signature = "rand_key key", Client = "os=and app_version=1.0.0 rev";
        Assert.Equal(
            [
                "clan-user/update-score level=9 player_id=77 clan_id=17 score=0.3 spheres_count=30 spheres_weekly_count=4 "
                    + $"{Signature} {Client}",
                $"clan-user/send-message player_id=77 sender_nick=Ann message=Hi {Signature} {Client}",
                $"clan/search-recommend country=de curuser_id=77 score=5 {Client}",
            ],
            sent);
    }

    [Fact]
    public async Task A_page_of_the_clans_chat_is_signed_without_the_players_key()
    {
        // The key is handed over before the call, so the check below would notice if it got into
        // the signature.
        var connection = Answering("{}");
        connection.PlayerKeyAcquired("player's key");

        await connection.GetTimeline("77", "17", default, 1);

        // The expected hash covers the player "77", the clan "17", the random value of this very
        // form and the word given to the configuration, joined without separators.
        Assert.Equal(Security.GetMD5Hash($"7717{last["rand_key"].Text}secret", Security.MD5Format.Lower), last["key"].Text);
    }

    [Fact]
    public void No_reply_with_a_broken_part_makes_a_command_throw() => Play(async () =>
    {
        // Two clans of three members each are founded so that a battle can be drawn between them;
        // Commands reads its id later.
        var members = await ClanOf("Ann", "Bob", "Cid");
        await ClanOf("Dan", "Eve", "Fay");
        var ann = members[0];
        foreach (var command in await Commands(ann, members[1], World.Player))
        {
            var asked = "";
            var reply = JSONNode.Null();
            // The first run goes through Ann's own services to the sample server, while the
            // wrapper keeps the path for the failure message and the reply for the replay.
            var failure = await command(Connection(ann, async (path, form, commandId) =>
            {
                var answer = await ann.Core.Services.Send(path, form, commandId);
                asked = path;
                reply = answer.Value ?? reply;
                return answer;
            }));
            // The genuine exchange must succeed first, because spoiling the parts of a failed
            // reply would test little.
            Assert.True(failure == null, $"{asked}: {failure}");

            // The lambda captures the variable and not its value. It therefore hands out the tree
            // as BreakEachPart changes it, and later the bare 7 assigned below.
            var replay = Connection(ann, (_, _, _) => Task.FromResult<Reply<JSONNode>>(reply));
            // Failures returned by the replayed command are ignored here; an exception is what
            // ends the test.
            await BreakEachPart(reply, () => command(replay));
            // A reply that is a plain number has no parts to break, so it is tried by itself and
            // has to give the general parse failure.
            reply = 7;
            Assert.Equal(new Failure(-1, "Parse server answer error"), await command(replay));
        }
    });

    [Fact]
    public async Task A_reply_without_what_was_asked_for_is_refused()
    {
        var edit = new ClanEdit("77");
        var clan = new Clan("17");
        await Fails(-1, Answering("{}").CreateClan(edit, JSONNode.Object()));
        // The reply says it was not successful yet carries a new title. The command must fail and
        // also leave the clan object alone, which the empty title at the end shows.
        await Fails(-1, Answering("""{"successful":false,"updated_clan":{"title":"Owls"}}""").UpdateClan(edit, clan));
        await Fails(-1, Answering("{}").GetIncomingPlayers("77", clan));
        // Battle 3 is asked for and battle 4 comes back, which must count as a failure and not as
        // data for battle 3.
        await Fails(-1, Answering("""{"battle":{"id":4}}""").GetBattleInfo(new Battle(3)));
        Assert.Equal("", clan.Title);
    }

    [Fact]
    public async Task A_point_takes_as_many_spheres_as_the_server_says() => Assert.Equal(
        250, (await Answering("""{"spheres_for_perk":250}""").GetPerksAndSpheres("77")).Value!.maxSpheresCount);

    [Fact]
    public async Task Incomplete_commands_are_not_sent()
    {
        var connection = Answering("{}");
        // A sender without any text is still incomplete.
        var nothing = new ChatMessage("") { SenderId = "77" };
        Assert.Equal("No required data", (await connection.LevelUpPerk("77", -1)).Message);
        Assert.Equal("No required data", (await connection.SendSticker("", "hug")).Message);
        Assert.Equal("No required data", (await connection.GetTimeline("", "17", default, 1)).Message);
        Assert.Equal("No required data", (await connection.GetTimeline("77", "", default, 1)).Message);
        Assert.Equal("No required data", (await connection.SendGlobalMessage(nothing, "de")).Message);
        Assert.Equal("Incorrect input data", (await connection.DeleteClan("", "77")).Message);
        // An empty list of clans is no error: the result is an empty list, but here too no request
        // may go out.
        Assert.Empty((await connection.GetClans([])).Value!);
        Assert.Empty(sent);
    }

    /// <summary>A command for each kind of reply, in a world where none of the replies is empty.</summary>
    /// <param name="ann">Leads a clan and sends the commands.</param>
    /// <param name="bob">A member of Ann's clan.</param>
    /// <param name="applicant">Wants to join Ann's clan.</param>
    private async Task<Func<ServerConnection, Task<Failure?>>[]> Commands(
        SamplePlayer ann, SamplePlayer bob, SamplePlayer applicant)
    {
        var me = ann.Id;
        var clanId = ann.State.Clan!.Id;
        // These steps put an entry of each kind, a clan's invitation and a plain message, into the
        // global chat, so that its timeline has parts to break.
        await Succeeds(ann.Core.SendClan("de", "Join us"));
        await Succeeds(applicant.Core.SendGlobalChatMessage("de", new ChatMessage("I will")));
        // The clan is closed before the applicant joins, so that the applicant is left waiting and
        // GetIncomingPlayers has someone to return.
        await Succeeds(ann.Core.UpdateClanRequest(new ClanEdit(me, ann.State.Clan) { IsPublic = false }));
        await applicant.Join(ann.State.Clan);
        // Moves the clock to one minute after the start of the battle, so that the score earned
        // next falls into it.
        World.Skip(TimeSpan.FromSeconds(ann.State.EventsCore!.BattleEvent.NextBattleTime - World.Now + 60));
        await ann.Earn(5, spheres: 100);
        // The battle id is read from Ann's local state, which has to be refreshed first.
        await ann.Refresh();
        var battleId = ann.State.User!.BattleId;
        // Bob answers Ann's request, which gives CheckResources something to report. His own
        // request stays open for the SendResource command in the table.
        await Succeeds(bob.State.Warehouse!.SendResource(await Request(ann)));
        var wish = (await Request(bob)).info;

        return
        [
            Row(c => c.GetPerksAndSpheres(me)), Row(c => c.LevelUpPerk(me, 1)),
            Row(c => c.GetClanUser(me, me)), Row(c => c.GetClanUser(applicant.Id, me)), Row(c => c.GetUserMainInfo(me, true)),
            Row(c => c.SwitchPushes(me, false)),
            Row(c => c.UpdateScore(me, clanId, 6, 0, 0, JSONNode.Object())),
            Row(c => c.GetIncomingPlayers(me, new Clan(clanId))),
            Row(c => c.GetClan(new Clan(clanId))), Row(c => c.GetClans([clanId])),
            Row(c => c.UpdateClan(new ClanEdit(me, ann.State.Clan), new Clan(clanId))),
            Row(c => c.GetClansByPlayersIds([me, applicant.Id], new PlayersClanDataUnion())),
            Row(c => c.GetWorldTop(clanId, 1)), Row(c => c.GetTimeTop(clanId, TopPeriods.AllTime, null, 1)),
            Row(c => c.GetRecommendedClans(me, clanId, "de", 5)),
            Row(c => c.GetTimeline(me, clanId, default, 1)), Row(c => c.GetGlobalTimeline(me, 1)),
            Row(c => c.SendResource(me, wish.requestId, wish.resourceType, wish.resourceId, 1)),
            Row(c => c.CheckResources(me)),
            Row(c => c.GetBattleInfo(new Battle(battleId))), Row(c => c.GetBattleTopUsers(battleId)),
        ];

        async Task<ClanChatFeedItem> Request(SamplePlayer asker)
        {
            // The request is read back as the first item of the first page, so nothing else may be
            // posted between these two steps.
            await Succeeds(asker.State.Warehouse!.RequestResource(SampleGame.Resources[0], SampleGame.RequestAmount));
            return (ClanChatFeedItem)(await Succeeds(asker.Core.GetTimeline(1))).FeedItems[0];
        }

        // The commands return replies of different types. Keeping just the failure, null on
        // success, lets them share one array.
        static Func<ServerConnection, Task<Failure?>> Row<T>(Func<ServerConnection, Task<Reply<T>>> command) =>
            async connection => (await command(connection)).Failure;
    }

    /// <summary>
    /// Walks the tree depth first and runs the read once for each kind of junk at each part. For
    /// {"a":{"b":1}} that makes five reads with "a" replaced, then five with "b" replaced.
    /// </summary>
    private static async Task BreakEachPart(JSONNode whole, Func<Task> read)
    {
        for (var i = 0; i < whole.Count; i++)
        {
            var part = whole[i];
            // The junk covers a null, a negative number far beyond the range of a long, a text, a
            // mixed array and an object with an empty name, so whatever type a reader expects, it
            // meets others.
            foreach (var junk in new[] { "null", "-3.5e300", "\"text\"", "[null,[],7]", """{"":{"":null}}""" })
            {
                whole[i] = JSONNode.Parse(junk);
                await read();
            }

            // The part goes back before the descent. Otherwise the deeper changes would be made in
            // a subtree that no longer belongs to the reply, and more than one part would be
            // broken at a time.
            whole[i] = part;
            await BreakEachPart(part, read);
        }
    }

    private static ServerConnection Connection(SamplePlayer player, ClanSender send)
    {
        var connection = new ServerConnection(player.Core.Configuration, send);
        // Gives the new connection the player's key, as the sample server is to accept its
        // commands as that player's.
        connection.PlayerKeyAcquired(player.Game.PlayerKey);
        return connection;
    }

    private ServerConnection Answering(string reply) =>
        new(new ClansConfiguration(JSONNode.Object(), "secret", static _ => false), (path, form, _) =>
        {
            last = form;
            sent.Add($"{path} {string.Join(' ', form.Names.Select(Written))}");
            // Parsed anew for each call, so that no two calls share a tree that a reader could
            // change.
            return Task.FromResult<Reply<JSONNode>>(JSONNode.Parse(reply));

            // These three differ from call to call, or from build to build.
            string Written(string name) => name is "rand_key" or "key" or "rev" ? name : $"{name}={form[name].Text}";
        });
}
