using System.Text;

namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// The files of the save on this machine. However the program ends, there is a whole one: the next save is written beside the
/// current one and takes its place in one step.
/// </summary>
internal sealed class LocalSaveStorage(DataFolder folder)
{
    public const string FileName = "main.state", LastValidatedName = "main.state.lastvalidated";

    private const string BackupName = "main.state.backup", DamagedName = "main.state.damaged", DecodedName = "main.decoded.json";

    /// <summary>
    /// All that may hold a save, the best one first. The backup is only there when a write was interrupted. If it is whole, only its
    /// last step is missing, for instance as another program held the current file.
    /// </summary>
    public static IReadOnlyList<string> Names { get; } = [BackupName, FileName, LastValidatedName];

    /// <summary>The current file could not be used. The next save does not replace it but is written beside it.</summary>
    public bool KeepsCurrent { get; set; }

    /// <returns>Null when there is no such file.</returns>
    /// <exception cref="IOException">It cannot be read now. That is no damage, and no reason to take an older save.</exception>
    public EncodedSave? ReadState(string name) =>
        folder.Read(name) is { } data ? new EncodedSave(data) : null;

    /// <param name="encodedSave">Takes the place of the current one.</param>
    /// <param name="text">The same for developers to read, if they want that. It is never loaded.</param>
    /// <exception cref="IOException">The disk refuses. The current save is as it was.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public void Save(EncodedSave encodedSave, string? text)
    {
        Directory.CreateDirectory(folder.Path);
        using (var file = File.Create(PathOf(BackupName)))
        {
            file.Write(encodedSave.EncodedData);
            file.Flush(flushToDisk: true);
        }

        if (KeepsCurrent && File.Exists(PathOf(FileName)))
            DataFolder.Replace(PathOf(DamagedName), by: PathOf(FileName));
        KeepsCurrent = false;
        DataFolder.Replace(PathOf(FileName), by: PathOf(BackupName));
        if (text != null)
            folder.Write(DecodedName, Encoding.UTF8.GetBytes(text));
    }

    /// <summary>The current save has proved to be whole. A copy of it stays until the next one has.</summary>
    public void KeepValidated(EncodedSave encodedSave) => folder.Write(LastValidatedName, encodedSave.EncodedData);

    public void ClearSaves()
    {
        foreach (var name in Names)
            folder.Delete(name);
    }

    private string PathOf(string name) => Path.Combine(folder.Path, name);
}
