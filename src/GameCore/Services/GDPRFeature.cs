using System.Text;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Features.GDPR;

public sealed record GDPRFeatureConfig
{
    /// <summary>Address of the geolocation service. The <see cref="Deployment"/> has the service's key.</summary>
    public string Url { get; init; } = "/geo/json/";

    /// <summary>Whether to go by the device's country if the geolocation service fails.</summary>
    public bool WorkWithoutInternet { get; init; } = true;
}

/// <summary>Asks players in the listed countries to agree to the privacy policy before the game continues.</summary>
public sealed class GDPRFeature(GDPRFeatureConfig config, Deployment deployment, GCBehaviour root)
    : Feature(FeatureDependencyType.GDPR, "GDPR Feature")
{
    /// <summary>The preference with the id of the player who has agreed, or doesn't need to.</summary>
    public const string GdprShowedKey = "KRGC_GDPR_SHOWED";

    private const int CountrySeconds = 5;

    private readonly PlatformServices platform = root.Stage.Platform;
    private CoreDefaultsFeature coreDefaults = null!;
    private AlertsFeature alerts = null!;
    private VornFeature? vorn;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Alerts, FeatureDependencyType.CoreDefaults, FeatureDependencyType.Localization,
        FeatureDependencyType.Vorn,
    ];

    public bool IsGDPRCountry(string country) => coreDefaults.Countries.Contains(country);

    /// <summary>Completes once the player has agreed to the privacy policy, or doesn't need to.</summary>
    public async Task<Reply<Null>> CheckForGDPR(string? playerId)
    {
        // Players without an id can't be told apart, so their answer isn't remembered.
        if (!string.IsNullOrEmpty(playerId) && platform.Preferences.Text(GdprShowedKey) == playerId)
            return Null.Value;

        var country = await GetCountry();
        while (!country.Succeeded && !config.WorkWithoutInternet)
        {
            Logger.Exception($"ErrorAlert. CheckForGDPR. code:{country.Code} message:{country.Message}");
            await alerts.AskForRetry(Texts.KrgcInitErrorConnection);
            country = await GetCountry();
        }

        // The device's own country counts for this launch only, and isn't sent to the backend.
        if (IsGDPRCountry(country.Value ?? platform.Device.Country))
            await alerts.Ask<Null>(agreed => new GDPRAlert(() => ApplyGDPR(playerId, country.Value), () => agreed(Null.Value)));
        if (country.Succeeded && !string.IsNullOrEmpty(playerId))
            platform.Preferences.Set(GdprShowedKey, playerId);
        return Null.Value;
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        coreDefaults = featureStorage.CoreDefaults();
        alerts = featureStorage.Alerts();
        vorn = featureStorage.Vorn();
        return Ready;
    }

    private async Task<Reply<string>> GetCountry()
    {
        var address = $"{deployment.Resolve(config.Url)}?key={Uri.EscapeDataString(deployment.GeoApiKey)}";
        var reply = await new NetworkBytesRequest(address) { RequestTimeout = CountrySeconds }.Send(root);
        if (!reply.Succeeded)
            return new Failure(-1, reply.Message);
        JSONNode.TryParse(Encoding.UTF8.GetString(reply.Value!), out var place);
        return place["countryCode"].GetStringOrDefault("") is { Length: > 0 } country
            ? country
            : new Failure(-1, "The answer names no country");
    }

    /// <param name="country">From the geolocation service; null if that failed.</param>
    private async Task<Reply<Null>> ApplyGDPR(string? playerId, string? country) => country != null && vorn != null
        ? (await vorn.SignUpPrivacyPolicy(playerId, country)).Select(static _ => Null.Value)
        : Null.Value;
}

public static class GDPRFeatureExtensions
{
    /// <summary>Null if only the basic features are in use.</summary>
    public static GDPRFeature? GDPR(this IFeatureStorage storage) => storage.GetFeature<GDPRFeature>();
}
