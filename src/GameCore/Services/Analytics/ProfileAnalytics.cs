/*
 * Writes events to the "profile" report file at once, but collects attributes and counters in
 * memory until ReportUserProfile writes them. Revenue and link reports aren't part of
 * AnalyticsService, so callers need this type itself, for example from AnalyticsFeature.Service.
 */
namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>The service that takes events as they are, keeps a profile of the player and counts revenue.</summary>
public sealed class ProfileAnalytics(DataFolder folder) : AnalyticsService
{
    private readonly ReportFile file = new(folder, "profile");

    /// <summary>Never cleared: each report carries all changes since the start.</summary>
    private readonly Dictionary<string, object?> attributes = [], counters = [];

    public override string ConfigKey => "";

    public override void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
        file.Write("event", ("name", name), ("parameters", parameters));

    public override void SendEvent(string name) => file.Write("event", ("name", name));

    /// <summary>
    /// Numbers, texts and flags share one dictionary, so the last value set for a key replaces an
    /// earlier one of any kind.
    /// </summary>
    public override void AddNumberToUserProfile(string key, double value) => attributes[key] = value;

    public override void AddStringToUserProfile(string key, string? value) => attributes[key] = value;

    public override void AddBoolToUserProfile(string key, bool value) => attributes[key] = value;

    /// <summary>
    /// A missing key starts at 0: deltas of 1 and 2.5 give 3.5. The cast unboxes, so counters may
    /// hold nothing but doubles.
    /// </summary>
    public override void AddCounterToUserProfile(string key, double delta) =>
        counters[key] = (double)counters.GetValueOrDefault(key, 0d)! + delta;

    public override void ReportUserProfile() => file.Write("profile", ("attributes", attributes), ("counters", counters));

    /// <summary>
    /// Written at once, not with the next profile report. Null and an empty id both become the text
    /// "null".
    /// </summary>
    public override void SetUserProfileID(string? id) => file.Write("profile_id", ("id", string.IsNullOrEmpty(id) ? "null" : id));

    /// <param name="price">Dollars.</param>
    public void ReportRevenue(double price, string productId, string? receipt, string? signature) => file.Write("revenue",
        ("price", price), ("currency", "USD"), ("quantity", 1), ("product_id", productId),
        ("receipt", new Dictionary<string, object?> { ["data"] = receipt, ["signature"] = signature }),
        ("payload", """{"source":"Google Play"}"""));

    /// <summary>The link that led to the installation.</summary>
    public void ReportReferralUrl(string url) => file.Write("referral_link", ("url", url));

    public void ReportAppOpen(string url) => file.Write("open_link", ("url", url));
}
