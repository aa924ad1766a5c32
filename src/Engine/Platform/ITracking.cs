namespace Tarrowind.Engine.Platform;

/// <summary>Whether advertisers may recognise the player.</summary>
public interface ITracking
{
    Task<Reply<bool>> IsAllowed();

    /// <summary>Asks the player, where the system wants that.</summary>
    Task<Reply<bool>> Ask();

    Task<Reply<string>> AdvertisingId();
}

/// <summary>A desktop has no such number, so there is nothing to forbid either: allowed, and all zeros.</summary>
public sealed class LocalTracking : ITracking
{
    public async Task<Reply<bool>> IsAllowed()
    {
        await Task.Yield();
        return true;
    }

    public Task<Reply<bool>> Ask() => IsAllowed();

    public async Task<Reply<string>> AdvertisingId()
    {
        await Task.Yield();
        return Guid.Empty.ToString();
    }
}
