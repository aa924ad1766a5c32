namespace Tarrowind.Engine.Platform;

/// <summary>Newer versions of the game, where the system installs them by itself.</summary>
public interface IAppUpdates
{
    Task<Reply<bool>> Check();

    /// <summary>Begins to install what was found. The game is closed for it.</summary>
    Task<Reply<bool>> Install();
}

/// <summary>Players of the desktop game fetch new versions themselves, so every question fails.</summary>
public sealed class NoAppUpdates : IAppUpdates
{
    private static readonly Reply<bool> nobodyThere = new Failure(-1, "No updater initialized");

    public async Task<Reply<bool>> Check()
    {
        await Task.Yield();
        return nobodyThere;
    }

    public Task<Reply<bool>> Install() => Check();
}
