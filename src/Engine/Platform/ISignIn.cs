namespace Tarrowind.Engine.Platform;

/// <summary>The player's account with the system's game service.</summary>
public interface ISignIn
{
    bool IsSignedIn { get; }

    /// <returns>The service's own words on how it went, kept by those who ask.</returns>
    Task<Reply<string>> SignIn();
}

/// <summary>Whoever may use this account of the machine is the player: signing in always succeeds and asks nothing.</summary>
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
