namespace Tarrowind.GameCore.Features.AppTracking;

/// <summary>Questions about tracking and the player's answers, stored partly in the save, partly in the preferences.</summary>
public sealed class AppTrackingState(Preferences preferences)
{
    public const string PreviousAlertTimeKey = "prvs_alrt_tm", AlertViewCountKey = "alrt_vw_cnt";
    public const string AllowedInAlertKey = "allwd_earlr_in_alrt";
    public const string SystemAlertShownKey = "sstm_alrt_shwn", HasAdvertisingIdKey = "has_idfa";

    /// <summary>
    /// In seconds since the first launch; 0 for never. Also kept in the preferences, as it's needed before the save is read.
    /// </summary>
    public long PreviousAlertTime { get; set; } = (long)(preferences.Float(PreviousAlertTimeKey) ?? 0);

    public int AlertViewCount { get; set; }

    public bool AllowedEarlierInAlert { get; set; }

    public bool SystemAlertShown { get; set; } = preferences.Int(SystemAlertShownKey) == 1;

    /// <summary>Null before the first check.</summary>
    public bool? HasAdvertisingId { get; set; } = preferences.Int(HasAdvertisingIdKey) is >= 0 and var has ? has == 1 : null;

    public void SaveToPrefs()
    {
        preferences.Set(PreviousAlertTimeKey, (float)PreviousAlertTime);
        preferences.Set(SystemAlertShownKey, SystemAlertShown ? 1 : 0);
        if (HasAdvertisingId is { } hasId)
            preferences.Set(HasAdvertisingIdKey, hasId ? 1 : 0);
    }

    public JSONNode ToJson() => JSONNode.Of(
        (PreviousAlertTimeKey, PreviousAlertTime), (AlertViewCountKey, AlertViewCount),
        (AllowedInAlertKey, AllowedEarlierInAlert));

    public void FromJson(JSONNode node)
    {
        if (node.IsAbsent())
            return;
        AlertViewCount = node[AlertViewCountKey].AsInt();
        AllowedEarlierInAlert = node[AllowedInAlertKey].AsBool();
        PreviousAlertTime = Math.Max(PreviousAlertTime, node[PreviousAlertTimeKey].AsLong());
    }
}
