namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Provides custom pages, which the framework knows only by a key.</summary>
public interface ICustomFragmentProvider
{
    /// <returns>A new page, or null if it has none with this key.</returns>
    Fragment? GetCustomFragment(string fragmentKey);
}

/// <summary>A page that takes arguments when it is opened by its key.</summary>
public interface IDataInjectingFragment
{
    void Inject(IReadOnlyDictionary<string, object> data);
}
