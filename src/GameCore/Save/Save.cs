namespace Tarrowind.GameCore.Features.Save;

/// <summary>The state of the whole application as one document: "gm" is the game's part, "ftrs" that of the features.</summary>
public sealed class Save
{
    private const string SaveMetaKey = "save_meta", ServiceMetaKey = "service_meta", GivenUpKey = "given_up";

    public Save(JSONNode data, SaveMetaInfo? saveMetaInfo, SaveServiceMetaInfo? serviceMetaInfo = null)
    {
        Data = data;
        SaveMetaInfo = saveMetaInfo;
        ServiceMetaInfo = serviceMetaInfo;
    }

    /// <summary>Parses a saved text. If that fails, <see cref="Data"/> is null.</summary>
    public Save(string text)
    {
        try
        {
            Data = JSONNode.Parse(text);
            if (Data.Has(SaveMetaKey))
                SaveMetaInfo = SaveMetaInfo.FromJson(Data[SaveMetaKey]);
            if (Data.Has(ServiceMetaKey))
                ServiceMetaInfo = new SaveServiceMetaInfo(Data[ServiceMetaKey]);
        }
        catch (FormatException error)
        {
            Logger.Exception(error);
        }
    }

    public JSONNode? Data { get; }

    /// <summary>An older save, used because the latest one on this machine is damaged or missing.</summary>
    public bool IsStandIn { get; internal set; }

    public SaveMetaInfo? SaveMetaInfo { get; }

    /// <summary>Where and when this copy was written, or the game that the player gave up for this one; often null.</summary>
    public SaveServiceMetaInfo? ServiceMetaInfo { get; }

    /// <summary>Older saves have no metadata: their save time is read from other fields.</summary>
    public SaveMetaInfo? SaveMetaInfoOrFallback => SaveMetaInfo ?? RestoreMetaFromSave();

    /// <summary>The game that the player gave up for this one, kept here until the cloud has it.</summary>
    public Save? GivenUp => ServiceMetaInfo?.ServiceMetaData is { } note && note.Has(GivenUpKey)
        ? new Save(note[GivenUpKey].ToString())
        : null;

    /// <summary>The JSON text that codecs encode.</summary>
    public string AsString => AsJson.ToString();

    public JSONNode AsJson
    {
        get
        {
            var json = JSONNode.Object();
            foreach (var name in Data!.Names)
                json[name] = Data[name];
            if (SaveMetaInfoOrFallback is { } meta)
                json[SaveMetaKey] = meta.ToJson();
            if (ServiceMetaInfo is { } service)
                json[ServiceMetaKey] = service.ToJson();
            return json;
        }
    }

    /// <returns>A copy of this save with the given metadata.</returns>
    public Save ExtendWithServiceMetaInfo(SaveServiceMetaInfo serviceInfo) => new(Data!, SaveMetaInfo, serviceInfo);

    /// <returns>A copy of this save that includes the replaced game, so that a single write stores both games.</returns>
    public Save InPlaceOf(Save givenUp)
    {
        var game = givenUp.AsJson;
        // Keeps only the last replaced game, or the save would grow with every choice.
        game.Remove(ServiceMetaKey);
        return ExtendWithServiceMetaInfo(new SaveServiceMetaInfo(JSONNode.Of((GivenUpKey, game))));
    }

    /// <summary>The entry of a game module, for use before the save is restored; empty if there is none.</summary>
    public JSONNode EntryOf(string module) => SaveState.EntriesOf(Data?["gm"] ?? JSONNode.Null())
        .FirstOrDefault(entry => entry.Key == module)?.Data ?? JSONNode.Object();

    private SaveMetaInfo? RestoreMetaFromSave()
    {
        if (Data is null)
            return null;
        if (Data.Has("saveTime"))
            return new SaveMetaInfo(Data["saveTime"].AsLong(), 0, null);
        var totalTime = Data["ftrs"]["chrnmtr"]["tt"];
        return !totalTime.IsAbsent() && PLong.TryParse(totalTime.Text, out var time) ? new SaveMetaInfo(time, 0, null) : null;
    }
}
