using System.Text;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Features.GDPR;

public sealed record GDPRFeatureConfig
{
    /// <summary>Of the geolocation service. Its key is part of the <see cref="Deployment"/>.</summary>
    public string Url { get; init; } = "/geo/json/";

    /// <summary>When that service fails, the device's country decides.</summary>
    public bool WorkWithoutInternet { get; init; } = true;
}

/// <summary>Has players of the listed countries agree to the privacy policy before the game goes on, each player once.</summary>
public sealed class GDPRFeature(GDPRFeatureConfig config, Deployment deployment, GCBehaviour root)
    : Feature(FeatureDependencyType.GDPR, "GDPR Feature")
{
    /// <summary>The preference with the id of the player whose case is settled.</summary>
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

    /// <param name="onComplete">Called once the player's case is settled for this launch.</param>
    /// <param name="onError">Only after an exception: failures of the services are the player's to retry.</param>
    public void CheckForGDPR(Block? onComplete, string? playerId, FailBlock? onError = null) =>
        Check(playerId).Report(onComplete, onError);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        (coreDefaults, alerts, vorn) = (featureStorage.CoreDefaults(), featureStorage.Alerts(), featureStorage.Vorn());
        return Ready;
    }

    private async Task<Reply<Null>> Check(string? playerId)
    {
        // Players without an id cannot be told apart, so nothing is ever settled for them.
        if (!string.IsNullOrEmpty(playerId) && platform.Preferences.Text(GdprShowedKey) == playerId)
            return Null.Value;

        var country = await GetCountry();
        while (!country.Succeeded && !config.WorkWithoutInternet)
        {
            Logger.Exception($"ErrorAlert. CheckForGDPR. code:{country.Code} message:{country.Message}");
            await Replies.Of((retry, _) => alerts.AddAlert(ErrorAlert.AtStart(retry)));
            country = await GetCountry();
        }

        // What the device says counts for this launch only, and is not sent to the backend.
        if (IsGDPRCountry(country.Value ?? platform.Device.Country))
            await Ask(country.Succeeded ? (done, fail) => ApplyGDPR(playerId, country.Value!, done, fail) : (done, _) => done());
        if (country.Succeeded && !string.IsNullOrEmpty(playerId))
            platform.Preferences.Set(GdprShowedKey, playerId);
        return Null.Value;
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

    /// <summary>Ends when a sign-up has succeeded. After one that failed the alert stays.</summary>
    private Task<Reply<Null>> Ask(Block<Block, FailBlock> signUp) =>
        Replies.Of((accepted, _) => alerts.AddAlert(new GDPRAlert((close, fail) => signUp(close + accepted, fail))));

    private void ApplyGDPR(string? playerId, string country, Block onSuccess, FailBlock onFail)
    {
        if (vorn == null)
            onSuccess();
        else
            vorn.SignUpPrivacyPolicy(playerId, country, _ => onSuccess(), onFail);
    }
}

public static class GDPRFeatureExtensions
{
    /// <summary>None among the basic features alone.</summary>
    public static GDPRFeature? GDPR(this IFeatureStorage storage) => storage.GetFeature<GDPRFeature>();
}
