using Tarrowind.Vorn.General;

namespace Tarrowind.Vorn.Modules.Files;

/// <summary>One set of remote files.</summary>
/// <param name="Group">The backend may give groups of players different files.</param>
internal readonly record struct FilesVersion(int Number, int Group)
{
    public string FolderName => FormattableString.Invariant($"{Number}_{Group}");

    public bool IsNewerThenVersion(FilesVersion other) => other.Number < Number || other.Group != Group;
}

internal sealed class FilesState : ModuleState
{
    public FilesVersion ActiveVersion { get; set; }

    /// <summary>The version of the game that stored this state; null for a new state.</summary>
    public string? LastAppVersion { get; private set; }

    public override void DecodeData(JSONNode data)
    {
        base.DecodeData(data);
        LastAppVersion = data["app_version"].GetStringOrDefault(null);
        ActiveVersion = new FilesVersion(data["version"]["number"].AsInt(), data["version"]["group"].AsInt());
    }

    public override JSONNode EncodeData()
    {
        var data = base.EncodeData();
        data["app_version"] = State.AppVersion;
        data["version"] = JSONNode.Of(("number", ActiveVersion.Number), ("group", ActiveVersion.Group));
        return data;
    }
}
