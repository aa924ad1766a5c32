namespace Tarrowind.LocalServer.Hosting;

/// <summary>The faults that a test has switched on, by path. They can't be set over HTTP.</summary>
public sealed class Faults
{
    private readonly Lock gate = new();
    private readonly Dictionary<string, (Fault Fault, int TimesLeft)> byPath = [];
    private readonly List<(Task Release, CancellationToken ClientLeft)> holds = [];

    /// <summary>Number of requests that faults are holding back. A fake clock must not wait for those.</summary>
    public int Held
    {
        get
        {
            lock (gate)
            {
                holds.RemoveAll(hold => hold.Release.IsCompleted || hold.ClientLeft.IsCancellationRequested);
                return holds.Count;
            }
        }
    }

    /// <param name="path">
    /// A command ("/game/player/create"), a service ("/game") or everything ("/"). The longest match wins.
    /// </param>
    public void Set(string path, Fault fault, int times = int.MaxValue)
    {
        lock (gate)
            byPath[path.TrimEnd('/')] = (fault, times);
    }

    public void Clear()
    {
        lock (gate)
            byPath.Clear();
    }

    /// <returns>False if the client disconnected before the release.</returns>
    internal async Task<bool> Hold(Task release, CancellationToken clientLeft)
    {
        lock (gate)
            holds.Add((release, clientLeft));
        // Yielding keeps the command off the thread of the test that releases it.
        await release.WaitAsync(clientLeft)
            .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding);
        return !clientLeft.IsCancellationRequested;
    }

    internal Fault? Take(string path)
    {
        lock (gate)
        {
            for (var end = path.Length; byPath.Count > 0; end = path.LastIndexOf('/', end - 1))
            {
                if (byPath.TryGetValue(path[..end], out var entry) && entry.TimesLeft > 0)
                {
                    byPath[path[..end]] = (entry.Fault, entry.TimesLeft - 1);
                    return entry.Fault;
                }

                if (end == 0)
                    break;
            }

            return null;
        }
    }
}
