namespace Tarrowind.GameCore;

public interface IAppRestartController
{
    /// <summary>Saves, ends the program and starts it again.</summary>
    void TryToRestartGame();
}
