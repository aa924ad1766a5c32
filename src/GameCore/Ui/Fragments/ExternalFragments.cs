namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>A game's own pages, each with its key.</summary>
public sealed class ExternalFragments : ICustomFragmentProvider
{
    private readonly Dictionary<string, Func<Fragment>> pages = [];

    /// <param name="customFragments">If two have the same key, the later one wins.</param>
    public ExternalFragments(params IEnumerable<(string Key, Func<Fragment>? Fragment)> customFragments)
    {
        foreach (var (index, (key, fragment)) in customFragments.Index())
        {
            if (string.IsNullOrEmpty(key) || fragment == null)
                Logger.Error(nameof(ExternalFragments), $"No key or custom fragment with index = {index}");
            else
                pages[key] = fragment;
        }
    }

    public Fragment? GetCustomFragment(string fragmentKey) => pages.GetValueOrDefault(fragmentKey)?.Invoke();
}
