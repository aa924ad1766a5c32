namespace Tarrowind.Bundler;

/// <summary>How far the preparation of the bundles is.</summary>
/// <param name="IsStarted">False when it has ended.</param>
/// <param name="Error">None unless it has failed.</param>
public readonly record struct BundlerEventArgs(bool IsStarted, string? Error = null)
{
    public bool IsFinished => !IsStarted;

    public bool HasError => !string.IsNullOrEmpty(Error);
}

/// <summary>What is there of the bundle that is being prepared.</summary>
/// <param name="ItemIndex">Counted from 0.</param>
/// <param name="ItemProgress">From 0 to 1.</param>
public readonly record struct CachingStatusEventArgs(int ItemIndex, float ItemProgress);
