using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Features;

/// <summary>Checks which features may start, and which never could.</summary>
public static class FeatureDependencyChecker
{
    /// <summary>Whether all of these features have started. Those that weren't built count as started.</summary>
    public static bool CheckDependencies(IReadOnlyList<FeatureDependencyType>? mask, IReadOnlyList<Feature> features) =>
        mask == null || mask.All(needed => Find(needed, features) is null or { InitState: InitializeState.Initialized });

    /// <summary>Whether some features wait for each other in a circle. The first circle is logged.</summary>
    public static bool CheckCyclicDependencies(IReadOnlyList<Feature> features)
    {
        // Removes the features that could start, again and again. Each one that remains waits for another of them.
        var waiting = features;
        for (var before = 0; before != waiting.Count;)
        {
            before = waiting.Count;
            waiting = [.. waiting.Where(feature => NextAmong(waiting, feature) != null)];
        }

        if (waiting.Count == 0)
            return false;

        var way = new List<Feature>();
        var next = waiting[0];
        for (; !way.Contains(next); next = NextAmong(waiting, next)!)
            way.Add(next);
        var circle = way.SkipWhile(feature => feature != next).Select(feature => $"[{feature.Name}]");
        Log.Error($"Features have cyclic dependencies!\n{string.Join(" <-> ", circle)}");
        return true;
    }

    private static Feature? NextAmong(IReadOnlyList<Feature> waiting, Feature feature) =>
        feature.DependencyMask?.Select(needed => Find(needed, waiting)).FirstOrDefault(found => found != null);

    private static Feature? Find(FeatureDependencyType type, IReadOnlyList<Feature> features) =>
        features.FirstOrDefault(feature => feature.FeatureDependencyType == type);
}
