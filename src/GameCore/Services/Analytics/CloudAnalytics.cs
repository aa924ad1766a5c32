/*
 * Writes events and user properties to the "cloud" report file, filtering parameters by type and
 * treating purchase and post-install events specially. Numbers and counters of the profile aren't
 * overridden here, so the base class's empty methods ignore them.
 */
namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>The service with flat, typed parameters: strings, doubles and 64-bit integers. Other types are left out.</summary>
public sealed class CloudAnalytics(DataFolder folder) : AnalyticsService
{
    /// <summary>The parameters in which this service looks for an amount of money.</summary>
    public const string ValueParameter = "value", CurrencyParameter = "currency";

    private readonly ReportFile file = new(folder, "cloud");

    public override string ConfigKey => "";

    public override void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        if (name == AnalyticsKeys.Purchase)
            return;
        // Sent twice, first under a name of this service. The inner call has that other name, so
        // it doesn't enter this branch again.
        if (name == AnalyticsKeys.PostInstall)
        {
            SendEvent("post_install_cloud", parameters);
            Logger.Log(nameof(CloudAnalytics), "The post-install event was sent");
        }

        // Null passes the filter so that WithNullAsText can turn it into text. An int 5 or a bool
        // is dropped, while 5L is kept.
        var typed = parameters.Where(static pair => pair.Value is null or string or double or long);
        file.Write("event", ("name", name), ("parameters", WithNullAsText(typed)));
    }

    public override void SendEvent(string name) => file.Write("event", ("name", name));

    public override void AddStringToUserProfile(string key, string? value) =>
        file.Write("user_property", ("name", key), ("value", value));

    public override void AddBoolToUserProfile(string key, bool value) => AddStringToUserProfile(key, value ? "true" : "false");

    public override void SetUserProfileID(string? id) => file.Write("user_id", ("id", id));
}
