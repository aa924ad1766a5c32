namespace Tarrowind.GameCore.Features.Save;

/// <summary>The state of the whole application as one document: "gm" is the game's part, "ftrs" that of the features.</summary>
public sealed class Save
{
    private const string SaveMetaKey = "save_meta";

    public Save(JSONNode data, SaveMetaInfo? saveMetaInfo) => (Data, SaveMetaInfo) = (data, saveMetaInfo);

    /// <summary>Reads a document. One that cannot be read has no <see cref="Data"/>.</summary>
    public Save(string text)
    {
        try
        {
            Data = JSONNode.Parse(text);
            if (Data.Has(SaveMetaKey))
                SaveMetaInfo = SaveMetaInfo.FromJson(Data[SaveMetaKey]);
        }
        catch (FormatException error)
        {
            Logger.Exception(error);
        }
    }

    public JSONNode? Data { get; }

    /// <summary>The latest save of this machine is damaged, and this one before it goes on in its place.</summary>
    public bool IsStandIn { get; internal set; }

    public SaveMetaInfo? SaveMetaInfo { get; }

    /// <summary>Older saves have no meta information; their save time is read from other members.</summary>
    public SaveMetaInfo? SaveMetaInfoOrFallback => SaveMetaInfo ?? RestoreMetaFromSave();

    /// <summary>What codecs encode.</summary>
    public string AsString
    {
        get
        {
            var json = JSONNode.Object();
            foreach (var name in Data!.Names)
                json[name] = Data[name];
            if (SaveMetaInfoOrFallback is { } meta)
                json[SaveMetaKey] = meta.ToJson();
            return json.ToString();
        }
    }

    /// <summary>What a module of the game has left in it, for those who look before it is loaded.</summary>
    public JSONNode EntryOf(string module) => SaveState.EntriesOf(Data?["gm"] ?? JSONNode.Null())
        .FirstOrDefault(entry => entry.Key == module)?.Data ?? JSONNode.Object();

    private SaveMetaInfo? RestoreMetaFromSave()
    {
        if (Data is null)
            return null;
        if (Data.Has("saveTime"))
            return new SaveMetaInfo(Data["saveTime"].AsLong(), 0, null);
        var totalTime = Data["ftrs"]["chrnmtr"]["tt"];
        return totalTime != null && PLong.TryParse(totalTime.Text, out var time) ? new SaveMetaInfo(time, 0, null) : null;
    }
}
