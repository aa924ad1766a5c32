namespace Tarrowind.Bundler;

/// <summary>Reports that the preparation of bundles has begun or ended.</summary>
/// <param name="IsStarted">False when the preparation has ended.</param>
/// <param name="Error">Null unless the preparation has failed.</param>
public readonly record struct BundlerEventArgs(bool IsStarted, string? Error = null)
{
    public bool IsFinished => !IsStarted;

    public bool HasError => !string.IsNullOrEmpty(Error);
}

/// <summary>Progress of the bundle that is being prepared.</summary>
/// <param name="ItemIndex">Counted from 0.</param>
/// <param name="ItemProgress">From 0 to 1.</param>
public readonly record struct CachingStatusEventArgs(int ItemIndex, float ItemProgress);
