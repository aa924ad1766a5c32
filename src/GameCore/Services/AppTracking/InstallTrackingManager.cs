namespace Tarrowind.GameCore.Features.AppTracking;

public interface IAttributionRegistrar
{
    void Register();
}

/// <summary>Provides the link that led to the installation, and the one that opened the game.</summary>
public interface IAttributionProvider
{
    /// <summary>Whether the provider has already delivered its links.</summary>
    bool UrlReceived { get; }

    Task<Reply<string?>> GetAttributionUrl();

    Task<Reply<string?>> GetOpenUrl();
}

public interface IInstallTrackingService
{
    void SendAttributionUrl(string? url);

    void SendOpenUrl(string? url);
}

/// <summary>Passes the links of the attribution providers to the tracking services, as soon as the providers have them.</summary>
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

    private void SendAttributionToTrackingServices()
    {
        if (trackingServices.Count == 0)
            return;
        foreach (var provider in attributionProviders.Where(static provider => !provider.UrlReceived))
        {
            Send(provider.GetAttributionUrl(), static (service, url) => service.SendAttributionUrl(url)).Forget();
            Send(provider.GetOpenUrl(), static (service, url) => service.SendOpenUrl(url)).Forget();
        }
    }

    private async Task Send(Task<Reply<string?>> asked, Action<IInstallTrackingService, string> send)
    {
        var url = await asked;
        if (!url.Succeeded)
            Logger.Log(nameof(InstallTrackingManager), url.Message);
        else if (!string.IsNullOrEmpty(url.Value))
            foreach (var service in trackingServices)
                send(service, url.Value);
    }
}
