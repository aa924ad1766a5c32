namespace Tarrowind.GameCore.Features;

/// <summary>All features of the application, in their fixed order.</summary>
public interface IFeatureStorage
{
    IEnumerable<Feature> AllFeatures { get; }

    /// <summary>The first one of this class or of a subclass; none when it was not built.</summary>
    T? GetFeature<T>() where T : Feature;
}
