namespace Tarrowind.GameCore;

public interface IAppRestartController
{
    /// <summary>Saves, ends the program and starts it anew.</summary>
    void TryToRestartGame();
}
