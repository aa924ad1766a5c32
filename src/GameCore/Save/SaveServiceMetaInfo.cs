namespace Tarrowind.GameCore.Features.Save;

/// <summary>What a location notes in the saves that it keeps. Each may note what it likes.</summary>
public sealed record SaveServiceMetaInfo(JSONNode ServiceMetaData)
{
    private const string PlaceKey = "place", WrittenKey = "written";

    /// <param name="place">Where the save lies, in words that help the player to find it.</param>
    /// <param name="written">Unix time of the machine that has written it.</param>
    public SaveServiceMetaInfo(string place, long written) : this(JSONNode.Of((PlaceKey, place), (WrittenKey, written))) { }

    /// <summary>Empty when that is not noted.</summary>
    public string Place => ServiceMetaData[PlaceKey].TextOr("");

    /// <summary>0 when that is not noted.</summary>
    public long Written => ServiceMetaData[WrittenKey].AsLong();

    public JSONNode ToJson() => ServiceMetaData;
}
