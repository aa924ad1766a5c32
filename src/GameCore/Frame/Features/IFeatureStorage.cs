namespace Tarrowind.GameCore.Features;

/// <summary>All features of the application, in their fixed order.</summary>
public interface IFeatureStorage
{
    IEnumerable<Feature> AllFeatures { get; }

    /// <summary>The first feature of this class or a subclass; null if it wasn't built.</summary>
    T? GetFeature<T>() where T : Feature;
}
