namespace Tarrowind.Referals;

public sealed record ReferalsFeatureConfig : FeatureConfig
{
    /// <summary>The configuration file with the server's address and the reward.</summary>
    public string ParamsFileName { get; init; } = "referrals_params.json";

    /// <summary>Uses made-up friends instead of the server's.</summary>
    public bool UseMockModule { get; init; }
}

/// <summary>Reads the invitation settings and creates the client of the referral server.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
public sealed class ReferralsFeature(ReferalsFeatureConfig config, Deployment deployment, Behaviour owner)
    : Feature(FeatureDependencyType.Referrals, "Referals Feature")
{
    /// <summary>Set once the feature has started.</summary>
    public IReferralsModule Referrals { get; private set; } = null!;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
        [FeatureDependencyType.CoreDefaults, FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles];

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var parameters = new ReferralsParameters(featureStorage.VornFiles().JsonByName(config.ParamsFileName));
        Referrals = config.UseMockModule
            ? new ReferralsModuleMock(parameters, owner.Stage.Platform.Date, new Random())
            : new ReferralsModule(parameters, deployment, featureStorage.Chronometer(), owner);
        var core = featureStorage.CoreDefaults();
        core.OnGameConnectedToCore += () => (Referrals as ReferralsModule)?.OnGameConnected(core.AnalyticsAdapter);
        return Ready;
    }
}

public static class ReferralsFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static ReferralsFeature? Referrals(this IFeatureStorage storage) => storage.GetFeature<ReferralsFeature>();
}
