/*
 * Gives each layer its own full-size root widget and routes the calls of ICoreScreensSystem to the
 * layer concerned. The framework's layer is connected in the constructor; the others arrive
 * through Connect. Until a clans layer is connected, the clans window's calls do nothing and
 * IsClansShowed is false.
 */
using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>Holds the layers of panels.</summary>
public sealed class ScreensController : ICoreScreensSystem
{
    private readonly FragmentsSystemFactory fragmentsSystemFactory;
    private readonly Dictionary<ScreenType, Widget> roots = [];
    private readonly Dictionary<ScreenType, PanelsController> panelsStorage = [];
    private readonly CorePanelsController corePanels;

    public ScreensController(Widget root, ExternalFragments? externalFragments)
    {
        fragmentsSystemFactory = new FragmentsSystemFactory(externalFragments);
        // From the back to the front.
        foreach (var type in new[] { ScreenType.Game, ScreenType.Clans, ScreenType.Core })
            roots[type] = root.Add(new Widget { Name = type.ToString(), Anchor = Anchor.Fill });
        // Has to come last, since Connect reads both the factory and the roots.
        corePanels = Connect(ScreenType.Core, static (factory, root) => new CorePanelsController(factory, root));
    }

    public event Block<bool>? ClansShowStateChanged;

    public bool IsClansShowed => ClanPanels?.IsShowed ?? false;

    /// <summary>
    /// A layer hidden by HideClans or HideFragments still counts, because hiding leaves IsShowed
    /// unchanged.
    /// </summary>
    public bool HasOpenedPanels => panelsStorage.Values.Any(static panels => panels.IsShowed);

    private PanelsController? ClanPanels => panelsStorage.GetValueOrDefault(ScreenType.Clans);

    public T Connect<T>(ScreenType type, Func<FragmentsSystemFactory, Widget, T> connect) where T : PanelsController
    {
        var panels = connect(fragmentsSystemFactory, roots[type]);
        panelsStorage[type] = panels;
        // The lambda looks up the subscribers when the event is raised, so those who subscribe
        // after Connect are reached too.
        if (type == ScreenType.Clans)
            panels.OnShowStateChanged += isShowed => ClansShowStateChanged.SafeInvoke(isShowed);
        return panels;
    }

    public void OpenClans() => (ClanPanels as IClansLayer)?.Open();

    public void OpenGlobalChat() => (ClanPanels as IClansLayer)?.SwitchClansToGlobalChat();

    public void CloseAllBesides<T>() => ClanPanels?.CloseAllBesides<T>();

    public void ShowClans() => ClanPanels?.ShowRoot(instant: false);

    public void HideClans() => ClanPanels?.HideRoot();

    /// <summary>
    /// If there is no Clans, no page is added, and OpenFragment destroys the panel if it is still
    /// empty.
    /// </summary>
    public void OpenClanUpgrades() => corePanels.OpenFragment(static system => system.Clans?.ShowClanUpgradesFragment(system));

    public void OpenFragment(CoreFragmentKind kind) => corePanels.OpenFragment(system => system.ShowFragment(kind));

    public void OpenFragment(ClanFragmentKind kind) => corePanels.OpenFragment(system => system.ShowFragment(kind));

    public void OpenCustomFragment(string fragmentKey, IReadOnlyDictionary<string, object>? data, bool checkShowed) =>
        corePanels.OpenFragment(system => system.ShowCustomFragment(fragmentKey, data), checkShowed);

    public void OpenCouponPanel() => corePanels.OpenCouponPanel();

    public void ShowFragments() => corePanels.ShowRoot(instant: true);

    /// <summary>
    /// The pages stay open, so while they are hidden OpenFragment(kind) still finds the layer
    /// occupied and does nothing.
    /// </summary>
    public void HideFragments() => corePanels.HideRoot();
}
