namespace Tarrowind.GameCore.Features.Save;

/// <summary>The game's part of the save: the entries of its modules, and when and on which machine they were written.</summary>
internal sealed class SaveState(ChronometerFeature chronometer, Preferences preferences)
{
    private const int SaveVersion = 1;
    private const string TimeKey = "time", VersionKey = "version", SaveKey = "save", DeviceIdKey = "deviceId";

    private string? deviceId;

    /// <summary>The entries as the last run left them.</summary>
    public List<SaveData> Loaded { get; } = [];

    /// <summary>The modules whose entries are saved.</summary>
    public List<ISaveable> Saveables { get; } = [];

    /// <summary>When the loaded save was made, on any machine, in seconds since the first launch; -1 in a new game.</summary>
    public PLong LoadedTime { get; private set; } = -1;

    /// <summary>Like <see cref="LoadedTime"/>, but -1 if the save was made on another machine.</summary>
    public PLong PrevSessionTime { get; private set; } = -1;

    /// <summary>When the game was last saved in this run, in seconds since the first launch; -1 before that.</summary>
    public long SaveTime { get; private set; } = -1;

    private bool IsOfThisDevice => !string.IsNullOrEmpty(deviceId) && deviceId == preferences.Text(DeviceIdKey);

    public static IEnumerable<SaveData> EntriesOf(JSONNode node) =>
        node[SaveKey].Select(static entry => new SaveData(entry["key"].Text ?? "", entry["data"]));

    public void FromJson(JSONNode node)
    {
        deviceId = node[DeviceIdKey].Text;
        if (PLong.TryParse(node[TimeKey].Text, out var time))
        {
            LoadedTime = time;
            PrevSessionTime = IsOfThisDevice ? time : -1;
        }

        Loaded.AddRange(EntriesOf(node));
    }

    public JSONNode ToJson()
    {
        SaveTime = chronometer.TotalTime;
        if (!IsOfThisDevice)
            preferences.Set(DeviceIdKey, deviceId = Guid.NewGuid().ToString());
        var node = JSONNode.Object();
        node[TimeKey] = new PLong(SaveTime).ToString();
        node[VersionKey] = new PInt(SaveVersion).ToString();
        node[DeviceIdKey] = deviceId;
        // Keeps the loaded entries of modules whose scenes haven't opened yet.
        var entries = Saveables.Select(static saveable => saveable.ToSaveData()).Concat(Loaded);
        node[SaveKey] = JSONNode.Array(entries.DistinctBy(static entry => entry.Key).Select(ToJson));
        return node;
    }

    private static JSONNode ToJson(SaveData entry) => JSONNode.Of(("key", entry.Key), ("data", entry.Data));
}
