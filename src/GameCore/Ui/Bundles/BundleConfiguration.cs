using System.Diagnostics.CodeAnalysis;

namespace Tarrowind.Bundler;

/// <summary>The bundles of a game: those that it came with, and what a server says about them and others.</summary>
/// <param name="shipped">A list of descriptions.</param>
public sealed class BundleConfiguration(JSONNode shipped)
{
    private readonly List<BundleInfo> bundles = [.. shipped.Select(static bundle => new BundleInfo(bundle))];

    public IReadOnlyList<BundleInfo> AllBundleInfo => bundles;

    public BundleInfo this[int id] =>
        TryGetBundle(id, out var bundle) ? bundle : throw new KeyNotFoundException($"There is no bundle {id}.");

    public bool TryGetBundle(int id, [NotNullWhen(true)] out BundleInfo? info) =>
        (info = bundles.Find(bundle => bundle.Id == id)) != null;

    /// <param name="name">Capital and small letters are the same.</param>
    /// <param name="info">The first of that name.</param>
    public bool TryGetBundle(string name, [NotNullWhen(true)] out BundleInfo? info) =>
        (info = bundles.Find(bundle => string.Equals(bundle.Name, name, StringComparison.OrdinalIgnoreCase))) != null;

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
