namespace Tarrowind.GameCore.Features.Save;

/// <summary>Free-form data attached to a save, such as where and when it was written.</summary>
public sealed record SaveServiceMetaInfo(JSONNode ServiceMetaData)
{
    private const string PlaceKey = "place", WrittenKey = "written";

    /// <param name="place">Where the save is, in words that help the player to find it.</param>
    /// <param name="written">When the save was written: Unix time, by the clock of the machine that wrote it.</param>
    public SaveServiceMetaInfo(string place, long written) : this(JSONNode.Of((PlaceKey, place), (WrittenKey, written))) { }

    /// <summary>Where the save is, as shown to the player; empty if unknown.</summary>
    public string Place => ServiceMetaData[PlaceKey].TextOr("");

    /// <summary>Unix time; 0 if unknown.</summary>
    public long Written => ServiceMetaData[WrittenKey].AsLong();

    public JSONNode ToJson() => ServiceMetaData;
}
