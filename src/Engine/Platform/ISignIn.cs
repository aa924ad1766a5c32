namespace Tarrowind.Engine.Platform;

/// <summary>The player's account with the system's game service.</summary>
public interface ISignIn
{
    bool IsSignedIn { get; }

    /// <returns>The service's status text, which the caller stores.</returns>
    Task<Reply<string>> SignIn();
}

/// <summary>Takes the machine's user account for the player: signing in always succeeds and asks nothing.</summary>
public sealed class LocalSignIn : ISignIn
{
    public bool IsSignedIn { get; private set; }

    public async Task<Reply<string>> SignIn()
    {
        await Task.Yield();
        IsSignedIn = true;
        return "Signed in on this machine";
    }
}
