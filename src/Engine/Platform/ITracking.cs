namespace Tarrowind.Engine.Platform;

/// <summary>The number by which advertisers may recognise the player.</summary>
public interface ITracking
{
    Task<Reply<string>> AdvertisingId();
}

/// <summary>A desktop has no such number: all zeros.</summary>
public sealed class LocalTracking : ITracking
{
    public async Task<Reply<string>> AdvertisingId()
    {
        await Task.Yield();
        return Guid.Empty.ToString();
    }
}
