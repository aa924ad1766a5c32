using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.Analytics;

namespace Tarrowind.GameCore.Services;

/// <summary>Times are seconds.</summary>
public sealed record RateFeatureConfig
{
    /// <summary>With fewer the player is led to the support, not to the store.</summary>
    public int OpenRateMinStars { get; init; } = 4;

    /// <summary>Of this session, and also since the player last came back to it.</summary>
    public long RateMinSessionTime { get; init; } = 20;

    /// <summary>Of all sessions together.</summary>
    public long RateMinOnlineTime { get; init; } = 1200;

    /// <summary>More than this has to pass before a player who had no time is asked again.</summary>
    public long LateMinSpan { get; init; } = 432_000;

    public long RateMinSessionsCount { get; init; } = 3;

    /// <summary>Lit when the question comes up.</summary>
    public int DefaultStars { get; init; } = 5;
}

/// <summary>Asks a player who has come to know the game how they like it, and never again once they have answered.</summary>
public sealed class RateFeature(RateFeatureConfig config, PlatformServices platform)
    : Feature(FeatureDependencyType.Rate, "Rate Feature"), ICoreSaveable
{
    private const string RateDateKey = "rtdt", LateDateKey = "ltdt";
    private const long Never = -1;

    private VornFeature? vorn;
    private ChronometerFeature chronometer = null!;
    private CoreDefaultsFeature core = null!;
    private AlertsFeature alerts = null!;
    private SaveFeature saveFeature = null!;
    private RateAlert? question;

    /// <summary>Unix time at which the player has rated the game, and at which they last put it off.</summary>
    private long rateDate = Never, lateDate = Never;

    public bool IsRatingEnabledOnVorn => vorn is { RatingEnabled: true };

    public int DefaultStars => config.DefaultStars;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Alerts, FeatureDependencyType.Chronometer, FeatureDependencyType.CoreDefaults,
        FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles,
    ];

    public string SaveKey => "rt";

    /// <summary>Good moments call this. Nothing happens unless it is time to ask.</summary>
    public void TryToOpenRate()
    {
        if (InitState != InitializeState.Initialized || !IsTimeToAsk || question != null && alerts.Has(question))
            return;
        question = new RateAlert(OnRateApp, OnRatePostpone);
        alerts.AddAlert(question);
    }

    public JSONNode GenerateSaveData() => JSONNode.Of((RateDateKey, rateDate), (LateDateKey, lateDate));

    public void PrepareFromSave(JSONNode saveData)
    {
        if (saveData == null)
            return;
        (rateDate, lateDate) = (saveData[RateDateKey].AsLong(), saveData[LateDateKey].AsLong());
        // A rating that no longer counts is like one that was put off today.
        if (rateDate >= 0 && rateDate < vorn?.DayXTimestamp && lateDate < 0)
            (rateDate, lateDate) = (Never, chronometer.ActualTime);
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        vorn = featureStorage.Vorn();
        chronometer = featureStorage.Chronometer();
        core = featureStorage.CoreDefaults();
        (alerts, saveFeature) = (featureStorage.Alerts(), featureStorage.Save());
        return Ready;
    }

    private bool IsTimeToAsk =>
        core.GameAdapter != null && IsRatingEnabledOnVorn
        && chronometer.SessionTime >= config.RateMinSessionTime
        && chronometer.OnlineTime >= config.RateMinOnlineTime
        && chronometer.AfterResumeTime >= config.RateMinSessionTime
        && core.SessionsCount >= config.RateMinSessionsCount
        && (lateDate >= 0 ? chronometer.ActualTime - lateDate > config.LateMinSpan : rateDate < 0);

    private void OnRateApp(int stars)
    {
        if (stars < config.OpenRateMinStars)
            alerts.AddAlert(new BadRateAlert());
        else
            platform.OpenRate(core.RateData);
        (rateDate, lateDate) = (chronometer.ActualTime, Never);
        core.AnalyticsAdapter?.OnRate(stars);
        saveFeature.Save();
    }

    private void OnRatePostpone()
    {
        (rateDate, lateDate) = (Never, chronometer.ActualTime);
        core.AnalyticsAdapter?.OnRate(AnalyticsExtension.Postponed);
        saveFeature.Save();
    }
}

public static class RateFeatureExtensions
{
    public static RateFeature Rate(this IFeatureStorage storage) => storage.GetFeature<RateFeature>()!;
}
