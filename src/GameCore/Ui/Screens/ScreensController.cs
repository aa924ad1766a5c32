using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>Keeps the layers of panels.</summary>
public sealed class ScreensController : ICoreScreensSystem
{
    private readonly FragmentsSystemFactory fragmentsSystemFactory = new();
    private readonly Dictionary<ScreenType, Widget> roots = [];
    private readonly Dictionary<ScreenType, PanelsController> panelsStorage = [];
    private readonly CorePanelsController corePanels;

    public ScreensController(Widget root)
    {
        // From the back to the front.
        foreach (var type in new[] { ScreenType.Game, ScreenType.Clans, ScreenType.Core })
            roots[type] = root.Add(new Widget { Name = type.ToString(), Anchor = Anchor.Fill });
        corePanels = Connect(ScreenType.Core, static (factory, root) => new CorePanelsController(factory, root));
    }

    public bool HasOpenedPanels => panelsStorage.Values.Any(static panels => panels.IsShowed);

    public T Connect<T>(ScreenType type, Func<FragmentsSystemFactory, Widget, T> connect) where T : PanelsController
    {
        var panels = connect(fragmentsSystemFactory, roots[type]);
        panelsStorage[type] = panels;
        return panels;
    }

    public void OpenFragment(CoreFragmentKind kind) => corePanels.OpenFragment(system => system.ShowFragment(kind));

    public void OpenFragment(ClanFragmentKind kind) => corePanels.OpenFragment(system => system.ShowFragment(kind));

    public void OpenCustomFragment(string fragmentKey, IReadOnlyDictionary<string, object>? data, bool checkShowed) =>
        corePanels.OpenFragment(system => system.ShowCustomFragment(fragmentKey, data), checkShowed);

    public void OpenCouponPanel() => corePanels.OpenCouponPanel();

    public void ShowFragments() => corePanels.ShowRoot(instant: true);

    public void HideFragments() => corePanels.HideRoot();
}
