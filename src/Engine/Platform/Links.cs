namespace Tarrowind.Engine.Platform;

/// <summary>Opens links in the player's browser and mail program, and shares texts.</summary>
public sealed class Links(IWindow window)
{
    /// <summary>Raised when nothing on this machine opens a web or mail address, which is then copied to the clipboard.</summary>
    public event Action? CopiedInstead;

    /// <summary>Raised when a link isn't a web or mail address, like the path of a server page if there is no server.</summary>
    public event Action? Refused;

    /// <summary>
    /// Opens only web and mail addresses: links come from servers and other players, and other kinds may start programs.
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

    /// <summary>Copies the text to the clipboard, as desktops have no list of programs to share with.</summary>
    public void Share(string text) => window.Clipboard = text;
}
