namespace Tarrowind.GameCore.Tests.Save;

/// <summary>A cloud that several machines can share, and that may refuse to hand out what it keeps, or to take more.</summary>
internal sealed class TestCloud : ISavedGames
{
    private readonly Dictionary<string, (Snapshot Snapshot, byte[] Content)> games = [];

    public bool RefusesToRead { get; set; }

    public bool RefusesToWrite { get; set; }

    public List<string> Deleted { get; } = [];

    /// <summary>Makes listing and reading fail, by what it returns or throws.</summary>
    public Func<Failure>? Outage { get; set; }

    public string Place => "the sky";

    /// <summary>Seconds lived in the newest copy.</summary>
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
