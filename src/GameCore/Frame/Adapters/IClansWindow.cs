namespace Tarrowind.GameCore.Adapters;

/// <summary>The clans window, for those who know no widgets. Until the clans have connected their panels it stays shut.</summary>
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
