/*
 * Names the ad events and hands them to an analytics adapter that may be null. Events split by
 * helper: those that ask for an ad go through Request, with their source and default additional
 * properties, and the others through Post, which makes a dictionary of name and value pairs and
 * asks for the country. Both helpers use a null-conditional call, so callers needn't check for an
 * adapter first. Nothing is stored here, so an event posted before there is an adapter isn't sent
 * later.
 */
namespace Tarrowind.Ads.Analytics;

/// <summary>Analytics events about ads. <c>platform</c> is the network's name. Without an adapter, events are dropped.</summary>
public static class AnalyticsExtensions
{
    extension(IAnalyticsAdapter? adapter)
    {
        public void AdsRewRequest(string source) => Request(adapter, "ads_rew_request", source);

        public void AdsRewStart(string platform) => Post(adapter, "ads_rew_start", ("platform", platform));

        public void AdsRewView(string platform) => Post(adapter, "ads_rew_view", ("platform", platform));

        public void AdsRewSkip(string platform) => Post(adapter, "ads_rew_skip", ("platform", platform));

        public void AdsRewClick(string platform) => Post(adapter, "ads_rew_click", ("platform", platform));

        public void AdsRewError(string error, string platform) =>
            Post(adapter, "ads_rew_error", ("error", error), ("platform", platform));

        public void AdsRewNoTapNReload() => Post(adapter, "ads_rew_no_tap_n_reload");

        public void AdsIntRequest(string source) => Request(adapter, "ads_int_request", source);

        public void AdsIntStart(string platform) => Post(adapter, "ads_int_start", ("platform", platform));

        public void AdsIntView(string platform) => Post(adapter, "ads_int_view", ("platform", platform));

        public void AdsIntError(string error, string platform) =>
            Post(adapter, "ads_int_error", ("error", error), ("platform", platform));

        public void AdsIntNo() => Post(adapter, "ads_int_no");

        public void AdsView(string platform) => Post(adapter, "ads_view", ("platform", platform));

        // The count becomes part of the event's name, not a parameter: 5 gives ads_5_watched.
        public void AdsWatched(long count) => Post(adapter, $"ads_{count}_watched");

        public void MediationFailLoad(string adUnitId, int errorCode) =>
            Post(adapter, "mediation_fail_load", ("adUnitId", adUnitId), ("errorCode", errorCode));
    }

    private static void Request(IAnalyticsAdapter? adapter, string name, string source) =>
        adapter?.PostEvent(name, new Dictionary<string, object?> { ["source"] = source }, default);

    /// <summary>
    /// ToDictionary throws on a repeated key, so the parameter names within one call must differ.
    /// If the adapter is null, the arguments aren't evaluated and no dictionary is built.
    /// </summary>
    private static void Post(IAnalyticsAdapter? adapter, string name, params (string, object?)[] parameters) =>
        adapter?.PostEvent(
            name, parameters.ToDictionary(), new AdditionalProps(day: false, currentSession: false, country: true));
}
