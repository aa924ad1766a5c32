/*
 * Sends players through the game's server connection to a test server and compares what comes back
 * with what was sent. The constructor starts a game, takes its connection and injects a players
 * manager, which decides the type of the players that are read. Tests then register players, set
 * faults where needed, and wait for replies while the host plays on. Faults are set after the
 * registrations they must not disturb.
 */
using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameServer;

namespace Tarrowind.GameCore.Tests.Backend.Players;

public sealed class ServerConnectionTests : IDisposable
{
    private readonly TestServer server = new();
    private readonly OnlineGame game;
    private readonly ServerConnection connection;

    public ServerConnectionTests()
    {
        game = new OnlineGame(server);
        connection = game.Features.GameServer()!.Connection;
        connection.Inject(new PlainPlayers());
    }

    [Fact]
    public void What_a_player_sends_is_what_the_others_read()
    {
        var ann = Register(score: 10);
        // Fixes the start of the week at a score of 10, so the update one day later gives a weekly
        // score of 47.5 and 3 weekly spheres.
        ann.UpdateWeeklyScore(0);
        ann.Score = 57.5;
        ann.Spheres = 3;
        // The umlaut, ampersand and quotes break the text if it is not escaped on its way through
        // the form, the JSON or the database.
        ann.Nick = "Änn & \"Co\"";
        ann.Country = "de";
        ann.Icon = """{"id":"owl"}""";
        ann.ClanJoinToken = "a\"b";
        ann.ActiveBadge = new ActiveBadge("player_hero", 2);
        ann.UnlockedBadges.Add(new PlayerBadge("player_hero") { Level = 2 });
        ann.Networks.Add(new SocialNetworkData("fb", "77"));
        ann.UpdateWeeklyScore(DateUtils.SecondsInDay);
        Assert.Equal(57.5, Update(ann).Value!.Score);

        // Nobody has the account 78. It must be left out of the reply instead of appearing as an
        // empty entry.
        var read = game.Host.Await(connection.GetPlayersBySocialIds("fb", ["77", "78"]));

        Assert.Equal(Shown(ann), Shown(Assert.Single(read.Value!)));
        // Takes the last update, because Register has already sent one. The names are compared as
        // one string, so a change in their order fails too.
        Assert.Equal(
            "rand_key key Player[player_id] Player[nick] Player[icon] Player[country] Player[crystals] Player[score] "
            + "Player[data] Player[soc][0][network] Player[soc][0][soc_id] os rev update_id",
            string.Join(' ', server.Requests.To("/game/player/update")[^1].Members.Keys));

        // Puts the values into a tuple, which compares by content, since the sent and the read
        // player are objects of different types.
        static object Shown(IPlayer player) => (player.Id, player.Nick, player.Country, player.Icon, player.Score,
            player.WeeklyScore, player.Spheres, player.WeeklySpheres, player.ClanJoinToken, player.ActiveBadge!.Id,
            player.UnlockedBadges.Single().Level);
    }

    [Fact]
    public void What_a_game_adds_to_its_players_is_saved_and_reaches_the_others()
    {
        // Replaces the manager from the constructor, so that players are now read as Knight.
        connection.Inject(new Knights());
        var ann = game.Host.Await(connection.CreatePlayer(new LocalKnight(JSONNode.Null()) { Horses = 3 })).Value!;

        // The horses pass through every step here: ToJson writes them, the constructor of
        // LocalKnight reads them, GenerateGameData adds them to what is sent, and Knight.Read
        // takes them from the reply.
        Update(new LocalKnight(JSONNode.Parse(ann.ToJson().ToString())));

        Assert.Equal(3, Assert.IsType<Knight>(game.Host.Await(connection.GetPlayerById(ann.Id)).Value).Horses);
    }

    [Fact]
    public void Tops_leagues_and_lookups_are_read()
    {
        var ann = Register(score: 5);
        var bob = Register(score: 9);

        // The better score comes first and places count from 1, so Bob with 9 stands before Ann
        // with 5.
        var top = game.Host.Await(connection.GetUsersTop(ann.Id, ann.PrivateKey, 1, "all_time", "")).Value!;
        Assert.Equal([(bob.Id, 1, 9), (ann.Id, 2, 5)], top.PlayersList.Select(row => (row.PlayerId, row.Place, row.Score)));
        Assert.Equal(2, top.LocalUserInfo.Place);

        Assert.Equal(9, game.Host.Await(connection.GetPlayerById(bob.Id, ann.Id)).Value!.Score);
        // An unknown id is a successful reply without a player, not a failure.
        Assert.Equal(new Reply<IPlayer?>(null), game.Host.Await(connection.GetPlayerById("1")));
        Assert.True(game.Host.Await(connection.ActivateLeagues(ann.Id, ann.Score, ann.PrivateKey)).Value!.success);
        Assert.Equal(ann.Id, Assert.Single(League().PlayersList).Id);

        // Our server runs no leagues, so this reply is made up.
        server.Faults.Set("/game/player/get-league", Fault.Body("""
            {"error_code":0,"response":{"league_num":4,"league_type":2,"next_recalc_time":99,"flags_delta":[1,-1],
             "leagues_boundaries":[{"type":2,"start_bound":3,"end_bound":8}]}}
            """));
        var league = League();
        Assert.Equal((4, 2, 99), (league.LeagueNum, league.LeagueType, league.NextRecalcTime));
        Assert.Equal([1, -1], league.FlagsDelta);
        Assert.Equal([new(2, 3, 8)], league.LeagueBoundaries);

        LeagueResponse League() => game.Host.Await(connection.GetLeague(ann.Id)).Value!;
    }

    [Fact]
    public void Questions_that_make_no_sense_are_not_sent()
    {
        // A player that was never registered is refused before a request is made, as the empty
        // request list at the end proves.
        Assert.Equal("Player is 'null'", Update(new LocalPlayer()).Message);
        Assert.Equal("No required data", game.Host.Await(connection.GetUsersTop("1", "key", 1, "", null)).Message);
        // An empty list of ids succeeds at once with an empty result, unlike the two questions
        // above, which fail.
        Assert.Empty(game.Host.Await(connection.GetPlayersByIds([])).Value!);
        Assert.Empty(server.Requests.To("/game"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_is_registered_once_when_replies_are_lost_or_slow(bool areLost)
    {
        if (areLost)
            server.Faults.Set("/game", Fault.LostReply, times: 2);
        else
            server.Faults.Set("/game", Fault.HoldReply(game.Host.Stage.DelayReal(8)));

        // The reply alone cannot show a duplicate. A repeated request that the server took for a
        // new one would leave a second row, so the table itself is read below.
        var player = game.Host.Await(connection.CreatePlayer(new())).Value!;

        Assert.Equal([player.Id], server.Services.Query<string>("SELECT id FROM players"));
    }

    [Fact]
    public void Players_are_asked_for_again_when_the_reply_is_lost()
    {
        var ann = Register(score: 1);
        // Two replies are lost, so the player can only come from a later attempt.
        server.Faults.Set("/game", Fault.LostReply, times: 2);

        Assert.Equal(ann.Id, game.Host.Await(connection.GetPlayerById(ann.Id)).Value?.Id);
    }

    [Theory]
    [InlineData("dead", 0)]
    [InlineData("silent", 0)]
    [InlineData("500", 500)]
    [InlineData("refusal", 101)]
    public void A_failure_keeps_its_code(string failure, long code)
    {
        // Registers before the fault is set, or the creation itself would fail. Without any answer
        // the code is 0, an HTTP error keeps its status, and a refusal keeps the number the server
        // gave.
        var ann = Register(score: 1);
        server.Faults.Set("/game", TestServer.FaultOf(failure));

        Assert.Equal(code, Update(ann).Failure?.Code);
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Creates a player on the server and sends one update, then returns the local player with the
    /// id and key that later requests need.
    /// </summary>
    private LocalPlayer Register(double score)
    {
        var player = game.Host.Await(connection.CreatePlayer(new() { Score = score })).Value!;
        Update(player);
        return player;
    }

    private Reply<UpdatePlayerData> Update(LocalPlayer player) => game.Host.Await(connection.UpdatePlayer(player, "", ""));

    private sealed class PlainPlayers : PlayersManager
    {
        protected override ServerPlayer CreateInstance() => new();
    }

    private sealed class Knights : PlayersManager
    {
        public override JSONNode GenerateGameData(LocalPlayer player)
        {
            // Keeps what the base class sends and adds to it. The cast demands that this manager
            // is given a LocalKnight; any other player throws.
            var data = base.GenerateGameData(player);
            data["horses"] = ((LocalKnight)player).Horses;
            return data;
        }

        protected override ServerPlayer CreateInstance() => new Knight();
    }

    private sealed class LocalKnight(JSONNode saved) : LocalPlayer(saved)
    {
        /// <summary>
        /// Read from the save first; a value in an object initializer then replaces it, as with the
        /// 3 horses above.
        /// </summary>
        public int Horses { get; init; } = saved["horses"].AsInt();

        public override JSONNode ToJson()
        {
            var node = base.ToJson();
            node["horses"] = Horses;
            return node;
        }
    }

    private sealed class Knight : ServerPlayer
    {
        public int Horses { get; private set; }

        public override void Read(JSONNode player)
        {
            base.Read(player);
            // The game's own values lie one level down, under "data", because they are sent as
            // Player[data].
            Horses = player["data"]["horses"].AsInt();
        }
    }
}
