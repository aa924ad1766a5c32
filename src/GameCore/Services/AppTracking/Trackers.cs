using Tarrowind.GameCore.Features.Analytics;

namespace Tarrowind.GameCore.Features.AppTracking;

/// <summary>An outside service that has to know whether the player allows tracking.</summary>
public interface IAppTracker
{
    void SetTrackingStatus(bool status);
}

/// <param name="social">Null if the game doesn't use this service.</param>
public sealed class SocialAppTracker(SocialAnalytics? social) : IAppTracker
{
    public void SetTrackingStatus(bool status) => social?.SetAdvertiserTracking(status);
}

/// <summary>For systems that need no registration.</summary>
public sealed class AttributionRegistrarMock : IAttributionRegistrar
{
    public void Register() => Logger.Log(nameof(AttributionRegistrarMock), "Registered for attribution.");
}

/// <param name="profile">Null if the game doesn't use this service.</param>
public sealed class ProfileTrackingService(ProfileAnalytics? profile) : IInstallTrackingService
{
    public void SendAttributionUrl(string? url) => Send(url, link => profile?.ReportReferralUrl(link));

    public void SendOpenUrl(string? url) => Send(url, link => profile?.ReportAppOpen(link));

    private static void Send(string? url, Action<string> report)
    {
        if (string.IsNullOrEmpty(url))
            return;
        Logger.Log(nameof(ProfileTrackingService), url);
        report(url);
    }
}
