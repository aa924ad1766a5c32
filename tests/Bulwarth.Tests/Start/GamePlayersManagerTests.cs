using Tarrowind.Bulwarth.Core;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.Bulwarth.Tests.Start;

public class GamePlayersManagerTests
{
    private readonly BattleSaveState battles = new() { Level = 7 };
    private readonly List<string> told = [];

    [Theory]
    [InlineData("no server", "welcome", false)]
    [InlineData("silence", "welcome", false)]
    [InlineData("", "failed", false)]
    [InlineData("p-12", "welcome", true)]
    public void A_new_player_is_let_in_and_kept_if_the_server_knows_him(string answer, string expected, bool isKnown)
    {
        var saves = new SavesInMemory();
        var server = answer == "no server" ? null : new TestServer(answer == "silence" ? null : answer);
        var players = Validate(saves, server);

        Assert.Equal([expected], told);
        Assert.Equal(isKnown, players.IsPlayerValidated);
        saves.Save(SavePriority.Default);
        Assert.Equal(isKnown, saves.GetSaveDataByKey("playerData") != null);
        if (server != null)
            Assert.Equal(7, server.Seen!.Score);
    }

    [Fact]
    public void The_server_is_asked_once_in_a_players_life()
    {
        var saves = new SavesInMemory();
        Validate(saves, new TestServer("p-12"));
        saves.Save(SavePriority.Default);
        var written = JSONNode.Parse(saves.Saved("playerData"));
        Assert.Equal(["player", "rclc_id", "updt_id"], written.Names);

        var server = new TestServer("p-13");
        var players = Validate(saves, server);

        Assert.Null(server.Seen);
        Assert.Equal(("p-12", "key of p-12", true), (players.Player.Id, players.Player.PrivateKey, players.IsPlayerValidated));
    }

    private GamePlayersManager Validate(ISaveProvider saves, IGameServer? server)
    {
        var clock = new ChronometerFeature(null!, new FrameClock(), TimeProvider.System);
        var players = new GamePlayersManager(battles, new ShoppingState(), saves, clock, server);
        players.ValidatePlayer(() => told.Add("welcome"), (_, _) => told.Add("failed"));
        return players;
    }

    /// <param name="id">What it calls everybody. Null when it does not answer.</param>
    private sealed class TestServer(string? id) : IGameServer
    {
        public LocalPlayer? Seen { get; private set; }

        public void CreatePlayer(LocalPlayer player, Block<LocalPlayer> onSuccess, FailBlock onFail)
        {
            Seen = player;
            if (id == null)
            {
                onFail.SafeInvoke();
                return;
            }

            (player.Id, player.PrivateKey) = (id, $"key of {id}");
            onSuccess(player);
        }

        public void UpdatePlayer(LocalPlayer player, Block onSuccess, FailBlock onFail) => onSuccess();
    }
}
