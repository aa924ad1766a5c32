namespace Tarrowind.GameCore.Features.AppTracking;

public interface IAttributionRegistrar
{
    void Register();
}

/// <summary>Knows the link that led to the installation, and the one that opened the game.</summary>
public interface IAttributionProvider
{
    /// <summary>It has delivered its links.</summary>
    bool UrlReceived { get; }

    void GetAttributionUrl(Block<string?> onSuccess, FailBlock onFail);

    void GetOpenUrl(Block<string?> onSuccess, FailBlock onFail);
}

public interface IInstallTrackingService
{
    void SendAttributionUrl(string? url);

    void SendOpenUrl(string? url);
}

/// <summary>Passes the links of the attribution providers to the tracking services, whenever the providers have them.</summary>
public sealed class InstallTrackingManager(
    IReadOnlyList<IAttributionRegistrar> attributionRegistrars,
    IReadOnlyList<IAttributionProvider> attributionProviders,
    IReadOnlyList<IInstallTrackingService> trackingServices)
{
    public void ProcessAttribution()
    {
        foreach (var registrar in attributionRegistrars)
            registrar.Register();
        SendAttributionToTrackingServices();
    }

    public void ProcessAttributionOnApprovedTracking() => SendAttributionToTrackingServices();

    private static void LogFailure(long code, string? message) => Logger.Log(nameof(InstallTrackingManager), message);

    private void SendAttributionToTrackingServices()
    {
        if (trackingServices.Count == 0)
            return;
        foreach (var provider in attributionProviders.Where(static provider => !provider.UrlReceived))
        {
            provider.GetAttributionUrl(url => Send(url, service => service.SendAttributionUrl(url)), LogFailure);
            provider.GetOpenUrl(url => Send(url, service => service.SendOpenUrl(url)), LogFailure);
        }
    }

    private void Send(string? url, Action<IInstallTrackingService> send)
    {
        if (!string.IsNullOrEmpty(url))
            foreach (var service in trackingServices)
                send(service);
    }
}
