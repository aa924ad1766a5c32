namespace Tarrowind.GameCore.Features.Save;

/// <summary>What is known about a save without restoring it.</summary>
/// <param name="SaveTime">When it was saved, in seconds since the first launch.</param>
/// <param name="CloudSaveTimer">Seconds until an ordinary save also writes to the cloud.</param>
/// <param name="PlayerId">Null or empty until a server has registered the player.</param>
public sealed record SaveMetaInfo(long SaveTime, float CloudSaveTimer, string? PlayerId)
{
    private const string SaveTimeKey = "save_time", CloudSaveTimerKey = "cloud_save_timer", PlayerIdKey = "player_id";

    public static SaveMetaInfo FromJson(JSONNode node) =>
        new(node[SaveTimeKey].AsLong(), node[CloudSaveTimerKey].AsFloat(), node[PlayerIdKey].GetStringOrDefault(null));

    public JSONNode ToJson()
    {
        var node = JSONNode.Object();
        node[SaveTimeKey] = SaveTime;
        node[CloudSaveTimerKey] = CloudSaveTimer;
        if (!string.IsNullOrEmpty(PlayerId))
            node[PlayerIdKey] = PlayerId;
        return node;
    }
}
