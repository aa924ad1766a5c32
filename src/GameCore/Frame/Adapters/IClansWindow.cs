namespace Tarrowind.GameCore.Adapters;

/// <summary>The clans window, for code that can't use widgets. It doesn't open until the clans have connected.</summary>
public interface IClansWindow
{
    event Block<bool>? ClansShowStateChanged;

    /// <summary>True from the first panel opened to the last one closed, even while the window is hidden.</summary>
    bool IsClansShowed { get; }

    void OpenClans();

    void OpenGlobalChat();

    /// <summary>Closes all panels of the window except those of type <typeparamref name="T"/>.</summary>
    void CloseAllBesides<T>();
}
