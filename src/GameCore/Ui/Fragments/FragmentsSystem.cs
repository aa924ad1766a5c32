using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Opens pages on one stack: those that everybody knows by their kind, others by a key.</summary>
public sealed class FragmentsSystem(FragmentsController fragmentsController)
{
    private readonly List<ICustomFragmentProvider> customFragmentProviders = [];

    /// <summary>None until the clans have connected.</summary>
    public IClansOpeners? Clans { get; set; }

    public void ShowFragment(Fragment fragment) => fragmentsController.AddFragment(fragment);

    public void ShowFragment(CoreFragmentKind kind)
    {
        if (kind == CoreFragmentKind.Settings)
            ShowFragment(new SettingsFragment(this));
        else if (kind == CoreFragmentKind.DevMode)
            ShowFragment(new DevModeFragment());
    }

    public void ShowFragment(ClanFragmentKind kind) => Clans?.ShowFragment(this, kind);

    /// <summary>Asks the providers in the order in which they came. Nothing happens when none of them knows the key.</summary>
    public void ShowCustomFragment(string fragmentKey, IReadOnlyDictionary<string, object>? data = null)
    {
        var found = customFragmentProviders.Select(provider => provider.GetCustomFragment(fragmentKey))
            .FirstOrDefault(static page => page != null);
        if (found == null)
            return;
        if (data != null)
            (found as IDataInjectingFragment)?.Inject(data);
        ShowFragment(found);
    }

    public void AddCustomFragmentProvider(ICustomFragmentProvider provider) => customFragmentProviders.Add(provider);

    public void RemoveCustomFragmentProvider(ICustomFragmentProvider provider) => customFragmentProviders.Remove(provider);
}

/// <summary>Makes the system of each stack.</summary>
/// <param name="externalFragments">The first that each of them asks for a page by its key.</param>
public sealed class FragmentsSystemFactory(ExternalFragments? externalFragments)
{
    /// <summary>A new system was made: a chance to add what it is to open.</summary>
    public event Block<FragmentsSystem>? FragmentsSystemBuilding;

    public FragmentsSystem Create(FragmentsController fragmentsController)
    {
        var system = new FragmentsSystem(fragmentsController);
        if (externalFragments != null)
            system.AddCustomFragmentProvider(externalFragments);
        FragmentsSystemBuilding.SafeInvoke(system);
        return system;
    }
}
