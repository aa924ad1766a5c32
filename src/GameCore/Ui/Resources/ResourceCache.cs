namespace Tarrowind.Vavodazev;

public enum CacheState
{
    InitializeFailed = -1,
    NotInitiated = 0,
    Initialising = 1,
    Initialized = 2,
}

/// <summary>Resources that the interface can't do without, loaded before the features start.</summary>
public abstract class ResourceCache
{
    public CacheState State { get; private set; }

    public bool Initialized => State == CacheState.Initialized;

    /// <summary>Why loading failed.</summary>
    public string ErrorMessage { get; private set; } = "";

    /// <summary>Starts loading, unless that is done or under way. After a failure, it tries again.</summary>
    public async Task Initialize()
    {
        if (State is CacheState.Initialising or CacheState.Initialized)
            return;
        State = CacheState.Initialising;
        try
        {
            await Load();
            State = CacheState.Initialized;
        }
        catch (Exception error)
        {
            ErrorMessage = error.Message;
            State = CacheState.InitializeFailed;
        }
    }

    protected abstract Task Load();
}
