using System.Text;

namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// The files of the save on this machine. However the program ends, one of them is complete: a new save is written beside the
/// current one, then replaces it in one step.
/// </summary>
internal sealed class LocalSaveStorage(DataFolder folder)
{
    public const string FileName = "main.state", LastValidatedName = "main.state.lastvalidated";

    private const string BackupName = "main.state.backup", DamagedName = "main.state.damaged", DecodedName = "main.decoded.json";

    /// <summary>
    /// The files that may hold a save, best first. A backup is left only by an interrupted write. If it is complete, it is newer
    /// than the current file, which it was meant to replace.
    /// </summary>
    public static IReadOnlyList<string> Names { get; } = [BackupName, FileName, LastValidatedName];

    /// <summary>Set when the current file couldn't be used: the next save then renames it instead of replacing it.</summary>
    public bool KeepsCurrent { get; set; }

    /// <returns>Null when there is no such file.</returns>
    /// <exception cref="IOException">The file can't be read now. It may be intact, so don't use an older save.</exception>
    public EncodedSave? ReadState(string name) =>
        folder.Read(name) is { } data ? new EncodedSave(data) : null;

    /// <param name="encodedSave">Replaces the current save.</param>
    /// <param name="text">The same save for developers to read, or null. It is never loaded.</param>
    /// <exception cref="IOException">The disk refused. An earlier save, if there is one, is still usable.</exception>
    /// <exception cref="UnauthorizedAccessException">The disk refused, as with an IOException.</exception>
    public void Save(EncodedSave encodedSave, string? text)
    {
        // Replaces a backup whole, as that may be the newest save.
        if (!folder.Write(BackupName, encodedSave.EncodedData))
            throw new IOException($"{BackupName} cannot be written");
        if (KeepsCurrent && File.Exists(PathOf(FileName)))
            DataFolder.Replace(PathOf(DamagedName), by: PathOf(FileName));
        KeepsCurrent = false;
        DataFolder.Replace(PathOf(FileName), by: PathOf(BackupName));
        if (text != null)
            folder.Write(DecodedName, Encoding.UTF8.GetBytes(text));
    }

    /// <summary>Keeps a copy of the last save that was loaded successfully.</summary>
    public void KeepValidated(EncodedSave encodedSave) => folder.Write(LastValidatedName, encodedSave.EncodedData);

    public void ClearSaves()
    {
        foreach (var name in Names)
            if (!folder.Delete(name))
                throw new IOException($"{name} cannot be deleted");
    }

    private string PathOf(string name) => Path.Combine(folder.Path, name);
}
