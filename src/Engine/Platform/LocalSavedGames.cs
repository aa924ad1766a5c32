namespace Tarrowind.Engine.Platform;

/// <summary>
/// Saved games in the folder <c>cloud</c> beside the player's other files. They reach no other machine, unless the player syncs
/// the folder with a cloud drive.
/// </summary>
public sealed class LocalSavedGames(DataFolder folder) : ISavedGames
{
    private const string Folder = "cloud";
    private const int Missing = 1, DiskRefuses = 2;

    public string Place => Path.Combine(folder.Path, Folder);

    public Task<Reply<IReadOnlyList<Snapshot>>> List() => folder.InBackground<Reply<IReadOnlyList<Snapshot>>>(() =>
    {
        var games = folder.List(Folder, "*.json").Select(ReadGame).OfType<SavedGame>();
        return new Reply<IReadOnlyList<Snapshot>>([.. games.Select(game => game.Snapshot)]);
    });

    public Task<Reply<byte[]>> Read(string name) => folder.InBackground<Reply<byte[]>>(() =>
        ReadGame(FileOf(name))?.Content is { } content
            ? content
            : new Failure(Missing, $"There is no saved game {name}"));

    public Task<Reply<Snapshot>> Write(Snapshot snapshot, byte[] content) => folder.InBackground<Reply<Snapshot>>(() =>
        folder.WriteJson(FileOf(snapshot.Name), new SavedGame(snapshot, content))
            ? snapshot
            : new Failure(DiskRefuses, "The disk refuses the saved game"));

    public Task<Reply<string>> Delete(string name) => folder.InBackground<Reply<string>>(() =>
        folder.Delete(FileOf(name))
            ? name
            : new Failure(DiskRefuses, "The disk refuses to delete the saved game"));

    private static string FileOf(string name) => $"{Folder}/{Uri.EscapeDataString(name)}.json";

    /// <summary>Throws if the file cannot be read now, as that must not look like a missing saved game.</summary>
    private SavedGame? ReadGame(string file) => folder.ParseJson<SavedGame>(file, folder.Read(file));
}

internal sealed record SavedGame(Snapshot Snapshot, byte[] Content);
