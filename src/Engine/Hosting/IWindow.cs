using Tarrowind.Engine.Drawing;

namespace Tarrowind.Engine.Hosting;

/// <summary>What the stage asks of the window that it is shown in.</summary>
public interface IWindow
{
    string Clipboard { get; set; }

    /// <summary>Keys make text from now on. Input methods show their choices beside the caret, given in device screen pixels.</summary>
    void BeginTyping(Rect caret);

    void EndTyping();
}
