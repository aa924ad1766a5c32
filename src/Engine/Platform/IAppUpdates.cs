namespace Tarrowind.Engine.Platform;

/// <summary>Finds and installs newer versions of the game, where the system can.</summary>
public interface IAppUpdates
{
    Task<Reply<bool>> Check();

    /// <summary>Begins to install the update that was found. That closes the game.</summary>
    Task<Reply<bool>> Install();
}

/// <summary>
/// For desktops, where players fetch updates themselves. Always reports a newer version, as the game only checks when its backend
/// demands one.
/// </summary>
public sealed class ManualAppUpdates : IAppUpdates
{
    public Task<Reply<bool>> Check() => Task.FromResult<Reply<bool>>(true);

    public Task<Reply<bool>> Install() => Task.FromResult<Reply<bool>>(new Failure(-1, "Can't start immediate update"));
}
