namespace Tarrowind.Engine.Hosting;

/// <summary>What the stage asks of the window that it is shown in.</summary>
public interface IWindow
{
    string Clipboard { get; set; }

    /// <summary>How fine the display is, as far as the system tells; else 0.</summary>
    float DotsPerInch { get; }

    /// <summary>Keys make text from now on. Input methods show their choices beside the caret, in device screen pixels.</summary>
    void BeginTyping(Rect caret);

    void EndTyping();

    /// <summary>Hands an address to the program that the system opens it with.</summary>
    bool Open(Uri address);

    /// <summary>Asks for attention where the player sees it while doing something else; null to stop that.</summary>
    /// <param name="details">Shown where there is room for more than a title.</param>
    void CallPlayer(string? message, string details = "");
}
