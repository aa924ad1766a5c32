namespace Tarrowind.GameCore.Adapters.AppTracking;

/// <summary>Whether advertisers may track the player.</summary>
public enum AppTrackingStatus
{
    /// <summary>No decision is known.</summary>
    Undefined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3,
}

public interface IAppTrackingStatusProvider
{
    bool AuthorizationRequestedEarlier { get; }

    /// <returns><see cref="AppTrackingStatus.Undefined"/> if the platform doesn't say.</returns>
    Task<AppTrackingStatus> GetStatusAsync();
}

public static class AppTrackingStatusExtensions
{
    public static bool ShouldRequestAuthorization(this AppTrackingStatus status) => status == AppTrackingStatus.Undefined;

    public static bool CanLoadAds(this AppTrackingStatus status) => status != AppTrackingStatus.Undefined;

    public static bool CanRequestAdvertisingId(this AppTrackingStatus status) => status == AppTrackingStatus.Authorized;
}
