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

    /// <summary>Reads a document. One that cannot be read has no <see cref="Data"/>.</summary>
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

    /// <summary>The latest save of this machine is damaged or gone, and this one before it goes on in its place.</summary>
    public bool IsStandIn { get; internal set; }

    public SaveMetaInfo? SaveMetaInfo { get; }

    /// <summary>What the location that keeps it has noted, if it notes anything.</summary>
    public SaveServiceMetaInfo? ServiceMetaInfo { get; }

    /// <summary>Older saves have no meta information; their save time is read from other members.</summary>
    public SaveMetaInfo? SaveMetaInfoOrFallback => SaveMetaInfo ?? RestoreMetaFromSave();

    /// <summary>The game that the player has given up for this one, as long as only this machine has it.</summary>
    public Save? GivenUp => ServiceMetaInfo?.ServiceMetaData is { } note && note.Has(GivenUpKey)
        ? new Save(note[GivenUpKey].ToString())
        : null;

    /// <summary>What codecs encode.</summary>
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

    /// <returns>The same save with the note of a location.</returns>
    public Save ExtendWithServiceMetaInfo(SaveServiceMetaInfo serviceInfo) => new(Data!, SaveMetaInfo, serviceInfo);

    /// <returns>The same save with the game in it that it replaces: one write brings both to the disk.</returns>
    public Save InPlaceOf(Save givenUp)
    {
        var game = givenUp.AsJson;
        // Otherwise the one that it has replaced itself would come along, and the save grow with every choice.
        game.Remove(ServiceMetaKey);
        return ExtendWithServiceMetaInfo(new SaveServiceMetaInfo(JSONNode.Of((GivenUpKey, game))));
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
