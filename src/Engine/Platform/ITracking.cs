namespace Tarrowind.Engine.Platform;

/// <summary>The id by which advertisers may recognise the player.</summary>
public interface ITracking
{
    Task<Reply<string>> AdvertisingId();
}

/// <summary>Desktops have no advertising id: it is all zeros.</summary>
public sealed class LocalTracking : ITracking
{
    public async Task<Reply<string>> AdvertisingId()
    {
        await Task.Yield();
        return Guid.Empty.ToString();
    }
}
