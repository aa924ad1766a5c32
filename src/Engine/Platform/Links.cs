namespace Tarrowind.Engine.Platform;

/// <summary>Ways out of the game, to the player's browser and mail program.</summary>
public sealed class Links(IWindow window)
{
    /// <summary>Nothing on this machine opens a web or mail address, so it was put on the clipboard instead.</summary>
    public event Action? CopiedInstead;

    /// <summary>What was to be opened is no web or mail address, like that of a page of the server when there is none.</summary>
    public event Action? Refused;

    /// <summary>
    /// Opens web and mail addresses and nothing else: addresses come from servers and other players, and systems run programs
    /// for many kinds of them.
    /// </summary>
    /// <returns>False when the address was refused or nothing on this machine opens it.</returns>
    public bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var link) || link.Scheme is not ("http" or "https" or "mailto"))
        {
            Refused?.Invoke();
            return false;
        }

        if (window.Open(link))
            return true;

        Share(link.Scheme == "mailto" ? $"{link.UserInfo}@{link.Host}" : address);
        CopiedInstead?.Invoke();
        return false;
    }

    /// <summary>A desktop has no list of programs to share with: the player finds the text on the clipboard.</summary>
    public void Share(string text) => window.Clipboard = text;
}
