namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Everything that is wrong with the content, collected while it loads so that it can be told at once. The game goes on with
/// stand-ins.
/// </summary>
public sealed class Problems
{
    private readonly List<string> found = [];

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

    public void Tell()
    {
        var all = Found;
        if (all.Count > 0)
            Log.Error($"{all.Count} faults in the content:\n  {string.Join("\n  ", all)}");
    }
}
