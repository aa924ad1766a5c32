namespace Tarrowind.GameCore.Tests.Save;

/// <summary>A cloud that several games can share. Tests can make it refuse to read or write.</summary>
internal sealed class TestCloud : ISavedGames
{
    private readonly Dictionary<string, (Snapshot Snapshot, byte[] Content)> games = [];

    public bool RefusesToRead { get; set; }

    public bool RefusesToWrite { get; set; }

    public List<string> Deleted { get; } = [];

    /// <summary>If set, listing and reading fail with what this returns or throws.</summary>
    public Func<Failure>? Outage { get; set; }

    public string Place => "the sky";

    /// <summary>The most seconds played in any of the saves; -1 if there are none.</summary>
    public long SavedAt => games.Values.Select(static game => game.Snapshot.PlayedSeconds).Append(-1).Max();

    public Task<Reply<IReadOnlyList<Snapshot>>> List() =>
        Task.FromResult(Outage?.Invoke() ?? new Reply<IReadOnlyList<Snapshot>>([.. games.Values.Select(game => game.Snapshot)]));

    public Task<Reply<byte[]>> Read(string name) => Task.FromResult(Outage?.Invoke()
        ?? (!RefusesToRead && games.TryGetValue(name, out var game)
            ? new Reply<byte[]>(game.Content)
            : new Failure(1, "Not now")));

    public Task<Reply<Snapshot>> Write(Snapshot snapshot, byte[] content)
    {
        if (RefusesToWrite)
            return Task.FromResult<Reply<Snapshot>>(new Failure(1, "Not now"));
        games[snapshot.Name] = (snapshot, content);
        return Task.FromResult<Reply<Snapshot>>(snapshot);
    }

    public Task<Reply<string>> Delete(string name)
    {
        Deleted.Add(name);
        games.Remove(name);
        return Task.FromResult<Reply<string>>(name);
    }
}
