namespace Tarrowind.GameCore;

public interface IAppRestartController
{
    /// <summary>Ends the program and starts it again.</summary>
    void TryToRestartGame();
}
