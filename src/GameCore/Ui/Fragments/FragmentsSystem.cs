using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Opens pages on one stack: standard ones by their kind, custom ones by a key.</summary>
public sealed class FragmentsSystem(FragmentsController fragmentsController)
{
    private readonly List<ICustomFragmentProvider> customFragmentProviders = [];

    /// <summary>Null if the clans feature hadn't started when the stack was created.</summary>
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

    /// <summary>Opens the page of the first provider that knows the key. Does nothing if none of them does.</summary>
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

/// <summary>Creates the <see cref="FragmentsSystem"/> of each stack.</summary>
/// <param name="externalFragments">The game's own pages, which take precedence over those of other providers.</param>
public sealed class FragmentsSystemFactory(ExternalFragments? externalFragments)
{
    /// <summary>Raised with each new <see cref="FragmentsSystem"/>, so that others can add their pages to it.</summary>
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
