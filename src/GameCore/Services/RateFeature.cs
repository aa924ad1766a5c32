using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.Analytics;

namespace Tarrowind.GameCore.Services;

/// <summary>Times are seconds.</summary>
public sealed record RateFeatureConfig
{
    /// <summary>With fewer stars, the player is sent to support instead of the store.</summary>
    public int OpenRateMinStars { get; init; } = 4;

    /// <summary>Required time since the session began, and also since the player last returned to the game.</summary>
    public long RateMinSessionTime { get; init; } = 20;

    /// <summary>Required length of all sessions together.</summary>
    public long RateMinOnlineTime { get; init; } = 1200;

    /// <summary>A player who put off rating is asked again only after this time.</summary>
    public long LateMinSpan { get; init; } = 432_000;

    public long RateMinSessionsCount { get; init; } = 3;

    /// <summary>How many stars are lit at first.</summary>
    public int DefaultStars { get; init; } = 5;
}

/// <summary>Asks players who know the game to rate it. A rating is final, unless the backend declares it outdated.</summary>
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

    /// <summary>Unix times at which the player rated the game, and last put off rating it.</summary>
    private long rateDate = Never, lateDate = Never;

    public bool IsRatingEnabledOnVorn => vorn is { RatingEnabled: true };

    public int DefaultStars => config.DefaultStars;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Alerts, FeatureDependencyType.Chronometer, FeatureDependencyType.CoreDefaults,
        FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles,
    ];

    public string SaveKey => "rt";

    /// <summary>Asks the player to rate the game, if it's time to do so. Call it at good moments.</summary>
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
        if (saveData.IsAbsent())
            return;
        rateDate = saveData[RateDateKey].AsLong();
        lateDate = saveData[LateDateKey].AsLong();
        // A rating that no longer counts is treated as if the player had just put it off.
        if (rateDate >= 0 && rateDate < vorn?.DayXTimestamp && lateDate < 0)
        {
            rateDate = Never;
            lateDate = chronometer.ActualTime;
        }
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        vorn = featureStorage.Vorn();
        chronometer = featureStorage.Chronometer();
        core = featureStorage.CoreDefaults();
        alerts = featureStorage.Alerts();
        saveFeature = featureStorage.Save();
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
        rateDate = chronometer.ActualTime;
        lateDate = Never;
        core.AnalyticsAdapter?.OnRate(stars);
        saveFeature.Save();
    }

    private void OnRatePostpone()
    {
        rateDate = Never;
        lateDate = chronometer.ActualTime;
        core.AnalyticsAdapter?.OnRate(AnalyticsExtension.Postponed);
        saveFeature.Save();
    }
}

public static class RateFeatureExtensions
{
    public static RateFeature Rate(this IFeatureStorage storage) => storage.GetFeature<RateFeature>()!;
}
