namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Pages that a game brings along, each under its key.</summary>
public sealed class ExternalFragments : ICustomFragmentProvider
{
    private readonly Dictionary<string, Func<Fragment>> pages = [];

    /// <param name="customFragments">Of two with the same key the later one counts.</param>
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
