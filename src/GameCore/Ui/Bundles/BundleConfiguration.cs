namespace Tarrowind.Bundler;

/// <summary>The bundles of a game: those that it came with, and what a server says about them and others.</summary>
/// <param name="shipped">A list of descriptions.</param>
public sealed class BundleConfiguration(JSONNode shipped)
{
    private readonly List<BundleInfo> bundles = [.. shipped.Select(static bundle => new BundleInfo(bundle))];

    public IReadOnlyList<BundleInfo> AllBundleInfo => bundles;

    /// <summary>Another description of a bundle takes the place of the first. To be called before any is loaded.</summary>
    public void ApplyPatch(JSONNode list)
    {
        foreach (var patch in list.Select(static bundle => new BundleInfo(bundle)).Where(static patch => patch.Id > 0))
        {
            var known = bundles.FindIndex(bundle => bundle.Id == patch.Id);
            if (known < 0)
                bundles.Add(patch);
            else
                bundles[known] = patch;
        }
    }
}
