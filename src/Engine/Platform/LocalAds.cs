namespace Tarrowind.Engine.Platform;

/// <summary>Desktops have no advertisements. What is shown instead is up to the game.</summary>
public sealed class LocalAds : IAds
{
    private const int NotLoaded = 1;

    private readonly HashSet<(AdKind Kind, string Unit)> loaded = [];

    /// <summary>Shows a stand-in for an advertisement. If not set, every reward is given at once.</summary>
    public Func<AdKind, Task<AdView>> Watch { get; set; } = static kind => Task.FromResult(new AdView(kind == AdKind.Rewarded));

    /// <summary>Shows which units are loaded, in place of a debugger.</summary>
    public Action<string> Describe { get; set; } = Log.Info;

    public Task<Reply<bool>> Initialize(string sdkKey) => Task.FromResult<Reply<bool>>(true);

    public void ShowDebugger() =>
        Describe($"Samples only. Loaded units: {string.Join(", ", loaded.Select(static ad => ad.Unit))}");

    public bool IsReady(AdKind kind, string unit) => loaded.Contains((kind, unit));

    public async Task<Reply<string>> Load(AdKind kind, string unit)
    {
        await Task.Yield();
        loaded.Add((kind, unit));
        return unit;
    }

    public async Task<Reply<AdView>> Show(AdKind kind, string unit)
    {
        await Task.Yield();
        return loaded.Remove((kind, unit))
            ? await Watch(kind)
            : new Failure(NotLoaded, $"No ad is loaded for {unit}");
    }
}
