/*
 * Checks how a player gets, keeps and changes an identity when the whole game runs against a test
 * server that may fail, forget players or be replaced by another. Start closes the running game
 * and opens a new one on the same files, so a second call is a restart with the saved progress,
 * and another server as its argument is a move. Faults and database changes are made between
 * starts or during play, and host.Run then gives the game time to recover. Rename serves as the
 * probe: it succeeds only if the current server accepts the player's profile.
 */
using R3;
using Tarrowind.Bulwarth.Core;
using Tarrowind.GameCore.Adapters;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameServer;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The whole game against the real server.</summary>
public sealed class GamePlayersManagerTests : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly TestServer server = new();
    private readonly DataFolder files = DataFolder.Temporary();
    /// <summary>
    /// Null until the first Start, which each test must call before Rename or host.Run.
    /// </summary>
    private HeadlessHost? host;

    private static IGameAdapter Player => KRGC.Features.CoreDefaults().GameAdapter!;

    [Fact]
    public void A_player_is_registered_once_and_their_profile_reaches_the_server()
    {
        Start(server);
        var id = Player.PlayerId;
        var key = Player.PlayerKey;
        // The quotation marks in the name show that it survives both the request and the save file
        // unchanged.
        Assert.True(Rename("Ann \"the Bold\"").Succeeded);

        Start(server);

        Assert.Equal((id, key, "Ann \"the Bold\""), (Player.PlayerId, Player.PlayerKey, Player.Nickname));
        // The requests of both starts are counted here, so a second registration after the restart
        // would fail the test.
        Assert.Single(server.Requests.To("/game/player/create"));
        var update = server.Requests.To("/game/player/update")[0];
        Assert.Equal((id, id), (update["recalc_id"], update["update_id"]));
        Assert.EndsWith("\"battle_points\":0}", update["Player[data]"]);
        Assert.Equal(["player", "rclc_id", "updt_id"], SavedPlayer()!.Names);
        Assert.Equal(("", ""), (SavedPlayer()!["rclc_id"].Text, SavedPlayer()!["updt_id"].Text));
    }

    [Theory, MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer))]
    public void Without_the_game_server_the_game_is_played_without_an_identity_until_a_later_start(string failure)
    {
        server.Faults.Set("/game", TestServer.FaultOf(failure));
        Start(server);
        // The tuple is evaluated from left to right, so Nickname is read after the failed Rename
        // and shows that the refused name wasn't kept.
        Assert.Equal(("", false, ""), (Player.PlayerId, Rename("Ann").Succeeded, Player.Nickname));

        server.Faults.Clear();
        Start(server);

        Assert.Null(SavedPlayer());
        Assert.NotEqual("", Player.PlayerId);
    }

    [Theory]
    [InlineData("/game")]
    [InlineData("/vorn")]
    [InlineData("/")]
    public void A_player_whom_the_first_start_could_not_register_gets_an_identity_while_playing(string lost)
    {
        server.Faults.Set(lost, Fault.Dead);
        Start(server);
        // The identity is missing even when only /vorn is dead, so registration needs more than
        // the /game service.
        Assert.Equal("", Player.PlayerId);

        server.Faults.Clear();
        // Time passes without a restart, so the identity must come from a retry within the running
        // game.
        host!.Run(22);

        Assert.True(Rename("Ann").Succeeded);
        Start(server);
        Assert.Equal("Ann", Player.Nickname);
        // One row means that the retries and the restart together registered the player only once.
        Assert.Single(server.Services.Query<string>("SELECT id FROM players"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_starts_before_the_server_is_up_is_known_to_it_soon_after(bool isAtHome)
    {
        // Used only when isAtHome is false. The player then comes from another server and must be
        // registered anew on this one, under the name Ann. Otherwise this server knows them
        // already. Both cases must end with one row.
        using var home = new TestServer();
        Start(isAtHome ? server : home);
        Rename("Ann");
        server.Faults.Set("/", Fault.Dead);
        Start(server);
        // Bob is refused while the server is dead, so the name that reaches it later must still be
        // Ann.
        Assert.False(Rename("Bob").Succeeded);

        server.Faults.Clear();
        host!.Run(45);

        Assert.Equal(["Ann"], server.Services.Query<string>("SELECT nick FROM players"));
        Assert.Equal([Player.PlayerId], server.Services.Query<string>("SELECT id FROM players"));
        Assert.True(Rename("Bob").Succeeded);
    }

    [Fact]
    public void A_player_whom_the_server_has_lost_during_the_game_is_soon_registered_again()
    {
        Start(server);
        Rename("Ann");
        server.Services.Execute("DELETE FROM players");
        Assert.False(Rename("Bob").Succeeded);

        host!.Run(25);

        // The row is compared with the player's current id, as the test doesn't require the
        // deleted id to return. It must carry Ann, the last name that was accepted, and not the
        // refused Bob.
        Assert.Equal([Player.PlayerId], server.Services.Query<string>("SELECT id FROM players WHERE nick = 'Ann'"));
        Assert.True(Rename("Bob").Succeeded);
    }

    [Fact]
    public void An_update_that_is_sent_again_does_not_bring_the_old_name_back()
    {
        Start(server);
        Rename("Ann");
        // Swallows one update that still carries the name Ann. The setup relies on the badge
        // assignment to send it, and on the short run to let it leave before the renaming. The
        // later run leaves time for the repeat, which must not overwrite Bob.
        server.Faults.Set("/game/player/update", Fault.Silence, times: 1);
        Player.ActiveBadge = null;
        host!.Run(1);

        Assert.True(Rename("Bob").Succeeded);
        host.Run(10);

        Assert.Equal(["Bob"], server.Services.Query<string>("SELECT nick FROM players"));
    }

    [Theory, MemberData(nameof(TestServer.Failures), MemberType = typeof(TestServer))]
    public void A_failing_game_server_takes_neither_identity_nor_name(string failure)
    {
        Start(server);
        Rename("Ann");
        var id = Player.PlayerId;

        server.Faults.Set("/game", TestServer.FaultOf(failure));
        Start(server);

        // Rename runs before Nickname is read, so this also proves that a failed renaming leaves
        // the old name in place.
        Assert.Equal((id, false, "Ann"), (Player.PlayerId, Rename("Bob").Succeeded, Player.Nickname));
    }

    [Fact]
    public void A_registration_without_an_id_keeps_nobody_out_and_is_tried_again()
    {
        // The reply reports success and brings a key but no id. It is given only once, so the next
        // attempt reaches the real service.
        server.Faults.Set("/game/player/create", Fault.Body("""{"error_code":0,"response":{"privk":"k"}}"""), times: 1);
        Start(server);
        Assert.Equal("", Player.PlayerId);

        host!.Run(22);

        Assert.NotEqual("", Player.PlayerId);
    }

    [Fact]
    public void A_server_that_does_not_know_the_player_gives_a_new_identity_and_the_old_one_waits_at_home()
    {
        using var other = new TestServer();
        Start(server);
        Rename("Ann");
        var atHome = Player.PlayerId;

        Start(other);
        var abroad = Player.PlayerId;
        Assert.NotEqual(atHome, abroad);
        // The new identity takes the name along: the first update that the other server receives
        // already says Ann.
        Assert.Equal("Ann", other.Requests.To("/game/player/update")[0]["Player[nick]"]);
        Assert.True(Rename("Guest").Succeeded);

        // From here each server must find its own pair again. Home still has Ann, although the
        // player was renamed Guest abroad, and the other server still has Guest after the renaming
        // to Anna at home.
        Start(server);
        Assert.Equal((atHome, "Ann"), (Player.PlayerId, Player.Nickname));
        Assert.True(Rename("Anna").Succeeded);
        Start(other);
        Assert.Equal((abroad, "Guest"), (Player.PlayerId, Player.Nickname));
    }

    [Fact]
    public void A_player_whom_their_server_has_once_denied_becomes_the_first_one_again()
    {
        Start(server);
        var first = Player.PlayerId;
        // For one request the server claims to know no such player, which makes the game take a
        // new identity at this start.
        server.Faults.Set("/game/player/getByIds", Fault.Body("""{"error_code":0,"response":{"players":[]}}"""), times: 1);
        Start(server);
        Assert.NotEqual(first, Player.PlayerId);

        // Two further starts show that the first identity stays, and that the game doesn't switch
        // between the two.
        for (var starts = 0; starts < 2; starts++)
        {
            Start(server);
            Assert.Equal(first, Player.PlayerId);
        }
    }

    [Fact]
    public void A_profile_that_has_reached_the_server_counts_although_its_reply_was_lost()
    {
        Start(server);
        // The update takes effect but its reply is lost. As this happens only once, the game can
        // still learn of the success.
        server.Faults.Set("/game/player/update", Fault.LostReply, times: 1);

        Assert.True(Rename("Ann").Succeeded);
        Assert.Equal("Ann", Player.Nickname);
    }

    [Fact]
    public void Listeners_hear_of_validation_and_profile_and_a_token_is_sent_only_when_it_is_new()
    {
        Start(server);
        // A separate manager with fresh state and saves in memory, so the running game's player
        // doesn't influence it. It borrows that game's clock and connection, which is why Start
        // comes first.
        var players = new GamePlayersManager(
            new BattleSaveState(), new WorldManagers(TestConfiguration.Load()).Shopping, new SavesInMemory(),
            KRGC.Features.Chronometer(), KRGC.Features.GameServer()!.Connection, noInternet: false);
        List<string> heard = [];
        players.OnPlayerValidated.Subscribe(_ => heard.Add("validated"));
        players.OnPlayerUpdate.Subscribe(_ => heard.Add("updated"));

        // An update before validation must fail, and it must neither notify the listeners nor
        // reach the server, as the two lists below show.
        Assert.False(host!.Await(players.UpdatePlayer("Too early", "{}", "de")).Succeeded);
        host.Await(players.ValidatePlayer());
        host.Await(players.UpdatePlayer("Ann", "{}", "de"));
        foreach (var token in (string[])["push", "push", ""])
            Assert.True(host.Await(players.UpdateToken(token)).Succeeded);

        Assert.Equal(["validated", "updated"], heard);
        // The first request is the profile update, which has no token, and the second is the first
        // "push". The repeated "push" and the empty token succeed without a request.
        Assert.Equal([null, "push"], server.Requests.To("/game/player/update").Select(static sent => sent["Player[and_token]"]));
    }

    public void Dispose() => server.Dispose();

    private static JSONNode? SavedPlayer() => KRGC.Features.Save().SaveManager.GetSaveDataByKey("playerData")?.Data;

    private void Start(TestServer at)
    {
        // The old game is closed before the new one opens the same files.
        host?.Close();
        host = at.NewHost(library, files);
        host.Play(new Game(at.Address));
    }

    private Reply<Null> Rename(string nick) => host!.Await(Player.UpdatePlayer(nick, "{}", "de"));
}
