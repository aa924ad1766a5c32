namespace Tarrowind.Engine.Hosting;

/// <summary>What the stage needs from the window that shows it.</summary>
public interface IWindow
{
    string Clipboard { get; set; }

    /// <summary>The display's resolution, if the system reports it; otherwise 0.</summary>
    float DotsPerInch { get; }

    /// <summary>Starts text input. Input methods show their choices beside the caret, given in device screen pixels.</summary>
    void BeginTyping(Rect caret);

    void EndTyping();

    /// <summary>Opens an address in the system's program for it. Returns whether that worked.</summary>
    bool Open(Uri address);

    /// <summary>Asks for the player's attention while they are doing something else; null stops that.</summary>
    /// <param name="details">Shown where there is room for more than a title.</param>
    void CallPlayer(string? message, string details = "");
}
