namespace Tarrowind.Engine.Platform;

/// <summary>A saved game as the list shows it.</summary>
public sealed record Snapshot(string Name, string Description, long PlayedSeconds);

/// <summary>Keeps copies of the player's progress outside of the game's own save.</summary>
public interface ISavedGames
{
    /// <summary>Where the player finds the saved games.</summary>
    string Place { get; }

    Task<Reply<IReadOnlyList<Snapshot>>> List();

    Task<Reply<byte[]>> Read(string name);

    /// <summary>Replaces the saved game of the same name. If calls overlap, the last one must win.</summary>
    Task<Reply<Snapshot>> Write(Snapshot snapshot, byte[] content);

    Task<Reply<string>> Delete(string name);
}
