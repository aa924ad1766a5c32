namespace Tarrowind.GameCore.Adapters;

/// <summary>The clans window, for code that knows no widgets. It stays shut until the clans have connected.</summary>
public interface IClansWindow
{
    event Block<bool>? ClansShowStateChanged;

    /// <summary>From its first panel to its last one, even while it is out of sight.</summary>
    bool IsClansShowed { get; }

    void OpenClans();

    void OpenGlobalChat();

    /// <summary>Closes its panels of all other classes.</summary>
    void CloseAllBesides<T>();
}
