namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Collects what is wrong with the content while it loads, to report it all together. The game goes on with stand-ins.
/// </summary>
public sealed class Problems
{
    private readonly List<string> found = [];
    private int told;

    /// <summary>One line each: the file, then what is wrong there.</summary>
    public IReadOnlyList<string> Found
    {
        get
        {
            lock (found)
                return [.. found];
        }
    }

    /// <summary>May be called from any thread.</summary>
    public void Add(string file, string fault)
    {
        lock (found)
            found.Add($"{file}: {fault}");
    }

    /// <summary>Logs what was found since the last call. The stage calls this after every frame.</summary>
    public void Tell()
    {
        string[] news;
        lock (found)
        {
            if (told == found.Count)
                return;
            news = [.. found.Skip(told)];
            told = found.Count;
        }

        Log.Error($"The content has faults:\n  {string.Join("\n  ", news)}");
    }
}
