namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Everything that is wrong with the content, collected while it loads so that it can be told at once. The game goes on with
/// stand-ins.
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

    /// <summary>Logs everything that was found since the last time. The stage does so after every frame.</summary>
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
