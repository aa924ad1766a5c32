namespace Tarrowind.GameCore.Backend.Players;

/// <summary>Keeps the players of the game.</summary>
public interface IGameServer
{
    /// <summary>Gives the player his id and his key.</summary>
    void CreatePlayer(LocalPlayer player, Block<LocalPlayer> onSuccess, FailBlock onFail);

    /// <summary>Tells it what the player is called and how far he has come.</summary>
    void UpdatePlayer(LocalPlayer player, Block onSuccess, FailBlock onFail);
}
