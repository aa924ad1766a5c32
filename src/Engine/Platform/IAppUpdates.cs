namespace Tarrowind.Engine.Platform;

/// <summary>Newer versions of the game, where the system installs them by itself.</summary>
public interface IAppUpdates
{
    Task<Reply<bool>> Check();

    /// <summary>Begins to install what was found. The game is closed for it.</summary>
    Task<Reply<bool>> Install();
}

/// <summary>
/// A desktop has no store that knows the newest version. The game only asks when its backend demands an update, so there is one,
/// and the player has to fetch it.
/// </summary>
public sealed class ManualAppUpdates : IAppUpdates
{
    public Task<Reply<bool>> Check() => Task.FromResult<Reply<bool>>(true);

    public Task<Reply<bool>> Install() => Task.FromResult<Reply<bool>>(new Failure(-1, "Can't start immediate update"));
}
