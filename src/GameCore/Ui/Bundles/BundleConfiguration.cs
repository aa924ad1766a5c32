using System.Diagnostics.CodeAnalysis;

namespace Tarrowind.Bundler;

/// <summary>The bundles of a game: those it is shipped with, updated and extended by what a server sends.</summary>
/// <param name="shipped">JSON descriptions of the bundles that the game is shipped with.</param>
public sealed class BundleConfiguration(JSONNode shipped)
{
    private readonly List<BundleInfo> bundles = [.. shipped.Select(static bundle => new BundleInfo(bundle))];

    public IReadOnlyList<BundleInfo> AllBundleInfo => bundles;

    public BundleInfo this[int id] =>
        TryGetBundle(id, out var bundle) ? bundle : throw new KeyNotFoundException($"There is no bundle {id}.");

    public bool TryGetBundle(int id, [NotNullWhen(true)] out BundleInfo? info) =>
        (info = bundles.Find(bundle => bundle.Id == id)) != null;

    /// <param name="name">Case doesn't matter.</param>
    /// <param name="info">The first bundle with that name.</param>
    public bool TryGetBundle(string name, [NotNullWhen(true)] out BundleInfo? info) =>
        (info = bundles.Find(bundle => string.Equals(bundle.Name, name, StringComparison.OrdinalIgnoreCase))) != null;

    /// <summary>Adds descriptions, or updates those with the same id. Call it before any bundle is loaded.</summary>
    /// <param name="list">An array, or an object that has it as "data".</param>
    public void ApplyPatch(JSONNode list)
    {
        var added = list.IsObject ? list["data"] : list;
        foreach (var patch in added.Select(static bundle => new BundleInfo(bundle)).Where(static patch => patch.Id > 0))
        {
            if (TryGetBundle(patch.Id, out var known))
                known.ApplyPatch(patch);
            else
                bundles.Add(patch);
        }
    }
}
