namespace Tarrowind.Bundler;

/// <param name="Bundle">Null when it could not be loaded.</param>
public readonly record struct BundleLoadInfo(AssetBundleProxy? Bundle, BundleInfo? Info)
{
    public bool Success => Bundle != null;
}
